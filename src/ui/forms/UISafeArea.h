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
    // Each call switches on the next of the eight areas.
    static void SwitchDebugSafeArea(bool on);
    static void SwitchDebugSafeAreaLogging(bool on) { DebugSafeAreaLogging = on; }
    static void InitializeDebugSafeAreas(bool force);

    // It leaves the canvas alone.
    bool notStandardReferenceResolution = false;
    float ReferenceResolutionXScale = 1, ReferenceResolutionYScale = 1;

    bool SafeAreaControlEnabled() const;
    void Initialize();
    void Refresh();
    // Counts pixels from the bottom left.
    Rect GetSafeArea() const;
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

// Marks what still covers the whole screen, such as backgrounds and shadows.
class UISafeAreaIgnore : public UiBehaviour {
public:
    ~UISafeAreaIgnore() override;
    // The answer is that of the first look, as the safe area moves the edges later.
    bool IsExpanded();

private:
    std::optional<bool> _expandedRectTransform;
};

} // namespace orvanta
