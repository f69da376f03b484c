#pragma once

#include "engine/base/Maths.h"
#include "engine/ui/UiBehaviour.h"

namespace orvanta {

// Keeps its element inside the part of the screen that no notch or system bar covers, and widens the canvas when that
// part is smaller than the design. A desktop has none, but eight made-up ones for tests.
class UISafeArea : public UiBehaviour {
public:
    ~UISafeArea() override;
    void OnCreate() override;
    void OnFrame() override;

    static inline bool DebugSafeAreaIsOn = false, DebugSafeAreaLogging = false;
    static inline Rect DebugSafeArea;
    static void SwitchDebugSafeArea(bool on); // each time on the next of the eight
    static void SwitchDebugSafeAreaLogging(bool on) { DebugSafeAreaLogging = on; }
    static void InitializeDebugSafeAreas(bool force);

    bool notStandardReferenceResolution = false; // leave the canvas alone
    float ReferenceResolutionXScale = 1, ReferenceResolutionYScale = 1;

    bool SafeAreaControlEnabled() const;
    void Initialize();
    void Refresh();
    Rect GetSafeArea() const; // pixels, from the bottom left
    void GetAnchors(const Rect& safeArea, Vector2& anchorMin, Vector2& anchorMax) const;
    void ApplySafeArea(const Rect& area);
    void ApplySafeAreaIgnore(bool revertSafeAreaSettings);
    void SetReferenceResolutionToCanvasScaler();

private:
    void ApplySafeAreaIgnoreInternal();

    static inline int32_t _safeAreaIndex = -1;
    static inline std::vector<Rect> _debugSafeAreasList;
    Rect _lastSafeArea;
    Vector2 _lastScreenSize;
    bool _initialized = false, _revertSafeAreaSettings = false;
    BOOST_DESCRIBE_CLASS(UISafeArea, (UiBehaviour), (notStandardReferenceResolution), (), ())
};

class UISafeAreaIgnore : public UiBehaviour { // what still covers the whole screen: backgrounds, shadows
public:
    ~UISafeAreaIgnore() override;
    bool IsExpanded(); // as it was when first looked at; the safe area moves its edges later

private:
    std::optional<bool> _expandedRectTransform;
};

} // namespace orvanta
