/*
 * Defines a command with a fixed name that concerns no single object and takes no arguments.
 */
#pragma once

#include "sync/ActionBase.h"

namespace orvanta {

class ReloadInboxAction : public ActionBase {
public:
    ReloadInboxAction() : ActionBase(GlobalCode, AnyState, GlobalObjectId, 0) {}
    std::string_view ActionName() const override { return "reload_inbox"; }
};

} // namespace orvanta
