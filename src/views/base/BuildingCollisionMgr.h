#pragma once

namespace orvanta {

class BuildingCollisionMgr {}; // what touches hit on a base

} // namespace orvanta
