#pragma once

namespace orvanta {

class BackPlateBuffRenderMgr {}; // plates under buffed buildings

} // namespace orvanta
