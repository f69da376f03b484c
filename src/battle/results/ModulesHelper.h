#pragma once

namespace orvanta {

class ModulesHelper : public RefCounted {
public:
    // What a module looks like on a building of that level, when that is not its usual look.
    static bool GetModuleOverrideTemplateCode(int32_t moduleCode, int32_t buildingLevel, std::string& templateCode);
};

} // namespace orvanta
