#pragma once

#include "sync/ActionBase.h"

namespace orvanta {

// Quests start and finish on the client; the processor decides when to ask, the configuration whether it happens.
class StartQuestAction : public ActionBase {
public:
    StartQuestAction(int32_t questId, int32_t at);
    std::string_view ActionName() const override { return "start_quest"; }
    Ref<Dictionary> ExecuteImmediate() override;

private:
    const int32_t _questId;
};

class FinishQuestAction : public ActionBase {
public:
    FinishQuestAction(int32_t questId, int32_t at);
    std::string_view ActionName() const override { return "finish_quest"; }
    Ref<Dictionary> ExecuteImmediate() override;

private:
    const int32_t _questId;
};

class FilterQuestAction : public ActionBase { // dry runs only: whether a quest concerns this player
public:
    explicit FilterQuestAction(int32_t questId);
    std::string_view ActionName() const override { return "filter_quest"; }
};

class LevelUpAction : public ActionBase {
public:
    explicit LevelUpAction(int32_t at) : ActionBase(GlobalCode, AnyState, GlobalObjectId, at) {}
    std::string_view ActionName() const override { return "level_up"; }
    std::string Execute(bool dry, bool sendAndCommit, bool doNotLogGets, bool clearDryWorld) override;
};

} // namespace orvanta
