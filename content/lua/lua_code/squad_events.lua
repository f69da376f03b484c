-- The offer of squad tasks in the player's own world. Who works on which task stands in the players' online records.

local day, stats, priceOfChange = 86400, "stats", 20

-- With every day come other tasks, and free changes.
function rules.renewSquadTasks(_, command)
    local tomorrow = (command.at // day + 1) * day
    if world.get("user", stats, "next_day") == tomorrow then return end
    world.update("user", stats, {
        next_day = tomorrow, tasks_last_day = tomorrow, event_tasks_seed = command.at // day,
        tasks_changes = global_config.constants.max_task_change_per_day.value
    })
end

function rules.changeSquadTasks(_, command)
    local left = world.get("user", stats, "tasks_changes")
    if left < 1 and not command.for_spice then return { code = "bad action" } end
    if left > 0 then world.add("user", stats, "tasks_changes", -1) end
    world.add("user", stats, "event_tasks_seed", 1000)
    if left < 1 then return pay("spice", priceOfChange) end
end

function rules.takeSquadEventReward(_, command)
    rules.takeWarLoot(_, command)
    if command.is_first ~= 1 then return end
    for _, reward in pairs(global_config.SquadEvents.Rewards) do
        giveReward(reward.RewardType, reward.reward_id, reward.count)
    end
end
