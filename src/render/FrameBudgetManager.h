#pragma once

namespace orvanta {

// Kinds of work that may wait for a later frame.
enum class BudgetType : int32_t {
    None,
    AIBuilding,
    AIUnit,
    AINewUnit,
    RenderModel,
    PF2points,
    PFWave,
    PFWaveFlying,
    PX,
    FXUse,
    FXNew,
    Resource // charged as measured
};
BOOST_DESCRIBE_ENUM(BudgetType, None, AIBuilding, AIUnit, AINewUnit, RenderModel, PF2points, PFWave, PFWaveFlying, PX,
                    FXUse, FXNew, Resource)

// Spreads heavy work over frames: whoever starts some asks first, and charges what it costs afterwards.
class FrameBudgetManager {
public:
    // False: not in this frame. After maxSkip refusals in a row it is granted whatever is left.
    static bool AskForBudget(BudgetType type, std::string_view code, int32_t maxSkip);
    static bool BudgetUsed(BudgetType type, std::string_view code); // false: nothing is left
    static bool BudgetUsedInMS(BudgetType type, std::string_view code, float milliseconds);
    static bool NewFrame();
    static bool heavyUsage() { return avgUsedPct > 0.4f; }
    static float GetStaticCostMS(BudgetType type);
    static float getBudget(); // by the performance status

    static inline float timeInFrameLeft = 0, avgUsed = 0.02f, avgUsedPct = 0; // milliseconds; the last is a share
    static inline int32_t frame = 0, skips = 0;

private:
    static inline std::array<int32_t, 12> skipInRow{};
};

} // namespace orvanta
