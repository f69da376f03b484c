#pragma once

#include "sync/ActionBase.h"

namespace orvanta {

class StopProductionAction : public ActionBase { // of a factory that has no room for its units
public:
    StopProductionAction(int32_t code, int32_t state, int32_t objectId, int32_t at)
        : ActionBase(code, state, objectId, at) {}
    std::string_view ActionName() const override { return "stop_production"; }
};

class ResumeProductionAction : public ActionBase {
public:
    ResumeProductionAction(int32_t code, int32_t state, int32_t objectId, int32_t at)
        : ActionBase(code, state, objectId, at) {}
    std::string_view ActionName() const override { return "resume_production"; }
};

class AddUnitsToUpgrade : public ActionBase { // the laboratory's
public:
    AddUnitsToUpgrade() : ActionBase(GlobalCode, AnyState, GlobalObjectId, 0) {}
    std::string_view ActionName() const override { return "add_units_upgrade"; }
};

} // namespace orvanta
