#pragma once

#include "engine/scene/Component.h"
#include "engine/ui/Fwd.h"

namespace orvanta {

class UiBehaviour : public Component { // the base of everything in this folder and of the game's UIBase
public:
    ~UiBehaviour() override;
    RectTransform& Rectangle() const; // of its own object
    void EngineSwitched(bool on) override;
    void EngineAttached() override;
    void MakeDefaultParts() override;
    bool IsSwitchedOn() const { return _isOn; } // active and enabled, and the engine knows it

protected:
    UiBehaviour();
    virtual void OnRectChanged() {} // the own width or height became another one

private:
    friend class RectReports;
    bool _isOn = false;
};
BOOST_DESCRIBE_STRUCT(UiBehaviour, (Component), ())

} // namespace orvanta
