#pragma once

#include "sync/queue/ActionBase.h"

namespace orvanta {

// A command with a name and parameters of the caller's choice. Mind the order: the object's id comes before its state.
class BasicAction : public ActionBase {
public:
    BasicAction(int32_t code, int32_t id, int32_t state, const Ref<Dictionary>& params, std::string_view actionName);
    std::string_view ActionName() const override { return _actionName; }

private:
    std::string _actionName;
};

class SaveValToModelAction : public ActionBase { // keeps one number in the player's world
public:
    SaveValToModelAction(std::string_view p1, std::string_view p2, int32_t val);
    std::string_view ActionName() const override { return "save_val_to_model"; }
};

} // namespace orvanta
