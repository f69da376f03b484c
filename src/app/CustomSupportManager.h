/*
 * Declares the one call that removes the support tool.
 */
#pragma once

namespace orvanta {

class CustomSupportManager {
public:
    void DestroyCustomSupportTool();
};

} // namespace orvanta
