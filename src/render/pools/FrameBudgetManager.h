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

struct BudgetID {
    BudgetType type{};
    std::string code;
    auto operator<=>(const BudgetID&) const = default;
};

struct BudgetCounter { // what one kind of work cost so far, for those who measure it
    BudgetID id;
    std::string parent;
    float pointCostDefault = 0.5f, min = 999999, max = 0;
    int32_t pointUsedTotal = 0, skips = 0, skipsInRow = 0, skipsForced = 0, skipsToForce = 10;
    float timeUsedTotal = 0;
    int32_t estimations = 0;
    float timeUsedInEstimation = 0;
    int32_t pointUsedInEstimations = 0;
    bool inUse = false;
    float startTime = 0;

    bool IsReady() const { return estimations > 25; }
    float pointCostEstimated() const {
        return IsReady() ? timeUsedInEstimation / float(pointUsedInEstimations) : pointCostDefault;
    }
    std::string ToString() const;
    std::string ToCode() const; // a line of GetStaticCostMS
};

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
    static float getBudget();                                                 // by the performance status
    static BudgetCounter& GetCounter(BudgetType type, std::string_view code); // of the code, else of the type
    static void Log(std::string_view text);
    static void Stats() {}

    static inline float timeInFrameLeft = 0, avgUsed = 0.02f, avgUsedPct = 0; // milliseconds; the last is a share
    static inline int32_t frame = 0, skips = 0;

private:
    static inline std::array<int32_t, 12> skipInRow{};
    static inline std::map<BudgetID, BudgetCounter> _counters;
};

} // namespace orvanta
