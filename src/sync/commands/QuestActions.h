/*
 * Gives quests, the tutorial and the inbox their commands. Starting and finishing override
 * ExecuteImmediate to add steps around the base run, while simpler quest commands share a template
 * that takes just the quest's id. QuestProgress is a question in the form of a command: run it,
 * then read its two numbers.
 */
#pragma once

#include "sync/commands/Command.h"

// Quests, the tutorial, the inbox.

namespace orvanta {

// Quests start and finish on the client; the processor decides when to ask, the configuration whether it happens.
class StartQuestAction : public GlobalCommand<"start_quest"> {
public:
    StartQuestAction(int32_t questId, int32_t at);
    // Returns the base's result unchanged. The follow-up steps depend on it, so callers should not
    // expect them after a dry run.
    Ref<Dictionary> ExecuteImmediate() override;

private:
    // Kept beside the quest_id parameter, because the steps around the base run need the plain
    // number.
    const int32_t _questId;
};

class FinishQuestAction : public GlobalCommand<"finish_quest"> {
public:
    FinishQuestAction(int32_t questId, int32_t at);
    Ref<Dictionary> ExecuteImmediate() override;

private:
    const int32_t _questId;
};

// The base depends on the template argument, so the constructor has to write GlobalCommand with
// its argument in full.
template <CommandName name> class QuestCommand : public GlobalCommand<name> {
public:
    explicit QuestCommand(int32_t questId) : GlobalCommand<name>({{"quest_id", questId}}) {}
};
// Inherited constructors keep the access they have in QuestCommand, so this one can be called
// although the using-declaration stands in the private part.
class ExecuteQuestAction : public QuestCommand<"execute_quest"> {
    using QuestCommand::QuestCommand;
};
class FilterQuestAction : public QuestCommand<"filter_quest"> { // dry runs only: whether a quest concerns this player
    using QuestCommand::QuestCommand;
};
class SeeQuestAction : public QuestCommand<"see_quest"> {
    using QuestCommand::QuestCommand;
};

class GetQuestRewardAction : public QuestCommand<"get_quest_reward"> {
public:
    using QuestCommand::QuestCommand;
    // An output of the command; zero and negative values count as inactive.
    bool IsActive() const { return Written("_active") > 0; }
};

class QuestProgress : public QuestCommand<"quest_progress"> { // only ever dry
public:
    using QuestCommand::QuestCommand;
    // Keeps the caller's choice for clearDryWorld alone. The other three flags are replaced, so
    // even a call that asks for a real, sent run stays dry and is not sent.
    std::string Execute(bool dry, bool sendAndCommit, bool doNotLogGets, bool clearDryWorld) override {
        return ActionBase::Execute(true, false, true, clearDryWorld);
    }
    // Run the command before reading this or the target; both are what it wrote.
    int32_t progress() const { return Written("progress"); }
    int32_t target() const { return Written("target"); }
};

class CheckRestPointsAction : public GlobalCommand<"check_rest_points"> {};

class GPGSQuestRewardRequest : public GlobalCommand<"gpgs_quest_reward_request"> {
public:
    GPGSQuestRewardRequest(std::string_view command_data, std::string_view quest_title, std::string_view quest_desc)
        : GlobalCommand({{"command_data", command_data}, {"quest_title", quest_title}, {"quest_desc", quest_desc}}) {}
};

// Tutorial
class SkipTutorialAction : public GlobalCommand<"skip_tutorial"> {
public:
    // Adds need_world with the value 1 by itself, so callers have nothing to pass.
    SkipTutorialAction() : GlobalCommand({{"need_world", 1}}) {}
};
class BuildTutorialUnitsAction : public GlobalCommand<"build_tutorial_units"> {
public:
    // Takes the id of one factory on the map, sent as a parameter, since the command itself is
    // global.
    explicit BuildTutorialUnitsAction(int32_t factoryId) : GlobalCommand({{"factory_id", factoryId}}) {}
};
class TutorialContainerAction : public GlobalCommand<"open_tutorial_container"> {};

// Inbox
class ReloadInboxAction : public GlobalCommand<"reload_inbox"> {};
class UpdateInboxAction : public GlobalCommand<"update_inbox"> {};

class TestLuaAction : public GlobalCommand<"test_lua"> {}; // of the debug console

} // namespace orvanta
