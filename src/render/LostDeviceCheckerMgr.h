#pragma once

namespace orvanta {

class LostDeviceCheckerMgr { // repairs what a lost graphics device took with it
public:
    static LostDeviceCheckerMgr& instance();
    void Start();
};

} // namespace orvanta
