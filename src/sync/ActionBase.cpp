/*
 * Builds commands with free parameters and holds the destructors of ActionBase and
 * ActionEventListener.
 */
#include "sync/ActionBase.h"

#include "net/messages/SystemRequest.h"
#include "sync/ActionEventListener.h"
#include "sync/BasicAction.h"

namespace orvanta {

ActionBase::~ActionBase() = default;
ActionEventListener::~ActionEventListener() = default;

BasicAction::BasicAction(int32_t code, int32_t id, int32_t state, const Ref<Dictionary>& params,
                         std::string_view actionName)
    : ActionBase(code, state, id, 0)
    , _actionName(actionName) {
    // No dictionary means no parameters. Otherwise the entries are copied over, so the command
    // does not hang on the caller's dictionary.
    if (!params) return;
    for (const auto& [key, value] : *params) Parameters->Set(key, value);
}

SaveValToModelAction::SaveValToModelAction(std::string_view p1, std::string_view p2, int32_t val)
    : ActionBase(GlobalCode, AnyState, GlobalObjectId, 0) {
    AddParameter("obj", p1);
    AddParameter("name", p2);
    AddParameter("val", val);
}

} // namespace orvanta
