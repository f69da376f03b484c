#pragma once

#include "core/services/StaticDependenciesHolder.h"
#include "scripting/lua/LuaHelper.h"
#include "sync/queue/SyncQueue.h"

namespace orvanta {

// What the scripts answer to a question that brings the server's time with it.
template <class T> LuaAnswer<T> AskScripts(std::string_view function, const Dictionary& more = {}) {
    const Ref<Dictionary> question = more.Copy();
    question->Set("at", StaticDependenciesHolder::SyncQueue->ServerTimeSec());
    return StaticDependenciesHolder::LuaHelper->CallFunction<T>(function, LuaHelper::Twice(question));
}

} // namespace orvanta
