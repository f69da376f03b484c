#pragma once

namespace orvanta {

class ReloadLuaHelper {
public:
    void Run(); // keys that load the scripts anew; in the editor only
};

} // namespace orvanta
