#pragma once

#include "engine/scene/Component.h"
#include "engine/ui/Fwd.h"

namespace orvanta {

// Is the base of everything in this folder and of the game's UIBase.
class UiBehaviour : public Component {
public:
    ~UiBehaviour() override;
    RectTransform& Rectangle() const;
    void EngineSwitched(bool on) override;
    void EngineAttached() override;
    void MakeDefaultParts() override;
    // Is true when it is active and enabled, and the engine knows it.
    bool IsSwitchedOn() const { return _isOn; }

protected:
    UiBehaviour();
    virtual void OnRectChanged() {}

private:
    friend class RectReports;
    bool _isOn = false;
};
BOOST_DESCRIBE_STRUCT(UiBehaviour, (Component), ())

} // namespace orvanta
