-- The player's tasks (quests.json tells of their keys), and the growth fund.

local runs, over = 1, 2

local function task(command) return record("quests", command.quest_id) end
local function stateOf(id, key) return world.get("quests", id, key) end

-- How much of its goal the player has, and how much is asked. A code counts from "from" on, as levels do. Of a list of
-- units, those count that have reached the "unit_level".
local function progress(entry)
    if entry.unit_level then
        local has = 0
        for _, class in ipairs(entry.goal) do
            local unit = unitOfClass(class)
            if unit and unit.level >= entry.unit_level then has = has + 1 end
        end
        return has, entry.target
    end
    local section, object, key = (entry.goal or ""):match("^(.-)/(.-)/(.+)$")
    if not section then return 0, 1 end
    local from = entry.from or 0
    return math.max(world.get(section, object, key) - from, 0), entry.target - from
end

function rules.beginTask(_, command)
    local entry = task(command)
    local after, events = entry._start_after, entry.special_events
    if events and not holds(events, tostring(runningEvent())) then return { code = "quest_is_not_available" } end
    local center = centerConfig().level
    local isLate, isEarly = center >= (entry._before_center or math.huge), center < (entry._from_center or 0)
    if isLate or isEarly or after and stateOf(after, "status") ~= over then return { code = "quest_is_not_available" } end
end

-- A supply is over when its pause is.
function rules.endTask(_, command)
    local entry = task(command)
    if entry.pause then
        if command.at < stateOf(command.quest_id, "at") then return { code = "quest_does_not_run" } end
        return world.set("quests", command.quest_id, "waiting", 0)
    end
    local has, wanted = progress(entry)
    if has < wanted or not entry.goal then return { code = "quest_does_not_run" } end
end

function rules.tellTask(_, command)
    local has, wanted = progress(task(command))
    return { action_params = { progress = has, target = wanted } }
end

-- The rewards are shown before they are earned, so they are given in any case; a refusal takes them back.
function rules.payTask(_, command)
    local entry, id = task(command), command.quest_id
    local isEarned = stateOf(id, "status") == over and stateOf(id, "reward") == 0
    for _, resource in ipairs(sortedKeys(entry.gives)) do giveReward(resource, "", entry.gives[resource]) end
    if not isEarned then return { code = "quest_is_not_available" } end
    if not entry.pause then return world.set("quests", id, "reward", 1) end
    world.update("quests", id, { status = 0, waiting = 1, at = command.at + entry.pause })
end

function rules.activateGrowthFund()
    if world.get("user", "growth_fund", "enabled") > 0 then return { code = "bad action" } end
    world.set("user", "growth_fund", "enabled", 1)
    return pay("spice", record("prices", "growth_fund").spice)
end

function rules.payGrowthFund()
    local taken = world.get("user", "growth_fund", "rewards_taken")
    local step = record("GrowthFund", tostring(taken + 1)) or record("GrowthFund", taken + 1)
    if world.get("user", "growth_fund", "enabled") == 0 or not step then return { code = "bad action" } end
    if world.get("user", "stats", "level") < step.level_required then return { code = "user_level_mismatch" } end
    world.set("user", "growth_fund", "rewards_taken", taken + 1)
    giveReward("spice", "", step.spice_reward)
    if step.Resource then giveReward(step.Resource, "", step.Amount) end
end

-- The start tutorial opens it with the player.
function rules.giveTutorialBox()
    if world.get("user", "tutor", "box") > 0 then return { code = "bad action" } end
    world.set("user", "tutor", "box", 1)
    return giveReward("box", "first_box", 1)
end
