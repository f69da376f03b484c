#pragma once

#include "core/services/MonoSingleton.h"

namespace orvanta {

// Keeps Android's navigation keys dimmed: they come back with every loss of focus.
class AndroidRemoveActionKeys : public MonoSingleton<AndroidRemoveActionKeys> {
public:
    void OnStart() override { DimNavigationKeys(); }
    void OnApplicationFocus(bool hasFocus) override {
        if (hasFocus) {
            DimNavigationKeys();
        }
    }

private:
    static void DimNavigationKeys();
};

} // namespace orvanta
