#pragma once

namespace orvanta {

class WallRenderMgr {}; // draws walls together

} // namespace orvanta
