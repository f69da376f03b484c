#pragma once

#include "sync/queue/ActionBase.h"

namespace orvanta {

class CrystalCost;
enum class ResourceType : int32_t;

using CommandParameters = std::initializer_list<std::pair<std::string_view, Value>>;

// What commands tell about their last run.
class Command : public ActionBase {
protected:
    Command(int32_t code, int32_t state, int32_t objectId, int32_t at, CommandParameters parameters,
            int32_t commandVersion = 1);

    // What the rules have written into the parameters
    int32_t Written(std::string_view key, int32_t missing = 0) const;

    // The first of these resources that the dry run changed; none without such a change. Some prices are told against
    // the value before the run, some against the world's present one.
    using Kinds = std::initializer_list<ResourceType>;
    Ref<CostValueType> Spent(Kinds kinds) const;
    Ref<CostValueType> SpentFromWorld(Kinds kinds) const;
    Ref<CostValueType> GainedToWorld(Kinds kinds) const;
    Ref<CrystalCost> SpentCrystals() const;
    int32_t Gained(std::string_view object, std::string_view name) const; // of the section "user"

private:
    Ref<ChangeValue> FirstResourceChange(Kinds kinds) const;
};

template <size_t Size> struct CommandName {
    constexpr CommandName(const char (&name)[Size]) { std::copy_n(name, Size, text); }
    char text[Size];
};

// A command that acts on a map object. One that has nothing to add is a single line; its name leads to its rules in
// the configuration:
//     class SwitchAction : public ObjectCommand<"switch"> { using ObjectCommand::ObjectCommand; };
template <CommandName name> class ObjectCommand : public Command {
public:
    ObjectCommand(int32_t code, int32_t state, int32_t objectId, int32_t at = 0, CommandParameters parameters = {})
        : Command(code, state, objectId, at, parameters) {}
    std::string_view ActionName() const override { return name.text; }
};

// One that acts on none:
//     class StartSeasonAction : public GlobalCommand<"start_season"> {};
template <CommandName name> class GlobalCommand : public Command {
public:
    explicit GlobalCommand(CommandParameters parameters = {}, int32_t at = 0)
        : Command(GlobalCode, AnyState, GlobalObjectId, at, parameters) {}
    std::string_view ActionName() const override { return name.text; }
};

} // namespace orvanta
