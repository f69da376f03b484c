#pragma once

#include "core/collections/IScrollItemData.h"

namespace orvanta {

class DeepIntegrationGoal : public RefCounted, public IScrollItemData { // one goal in a partner's game
public:
    static constexpr int32_t GOAL_STATUS_NOT_COMPLETE = 1, GOAL_STATUS_NOT_REWARDED = 2, GOAL_STATUS_COMPLETED = 3;
    std::string name;
    int32_t status = 0, reward = 0;
    std::string goal; // "goal_1" to "goal_3"

    std::string Name() const override { return {}; } // of its row: nobody scrolls to a goal

private:
    BOOST_DESCRIBE_CLASS(DeepIntegrationGoal, (), (name, status, reward, goal), (), ())
};

} // namespace orvanta
