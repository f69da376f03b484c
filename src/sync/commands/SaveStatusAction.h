#pragma once

#include "sync/ActionBase.h"

namespace orvanta {

class SaveStatusAction : public ActionBase { // what friends on other sites see of the player; once a minute at most
public:
    ~SaveStatusAction() override;
    SaveStatusAction() : ActionBase(GlobalCode, AnyState, GlobalObjectId, 0) {}
    std::string_view ActionName() const override { return "save_integration_status"; }
    std::string Execute(bool dry, bool sendAndCommit, bool doNotLogGets, bool clearDryWorld) override;
};

} // namespace orvanta
