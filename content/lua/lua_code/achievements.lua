-- Groups of achievements. A group that the player has stands in his world: the code of the achievement whose turn it
-- is, whether it runs, and when it ends or begins.

local function groupOf(id) return global_config.achievement_groups[id] end
local function has(id, key) return world.get("ach_groups", id, key) end
local function current(id) return groupOf(id).steps[has(id, "code")] end

-- The groups that the player has, or those of them that are asked for. It calls back with each one's turn.
local function eachTurn(question, call)
    for _, id in ipairs(sortedKeys(global_config.achievement_groups)) do
        local asked = not question.achievements or holds(question.achievements[id], has(id, "code"))
        if asked and has(id, "code") > 0 and current(id) then call(id, current(id), has(id, "code")) end
    end
end

local function canStart(id, at) return has(id, "active") == 0 and at >= has(id, "next_at") end

local function canFinish(id, step, at)
    local section, object, key = groupOf(id).number:match("^(.-)%.(.-)%.(.+)$")
    local isLate = step.lasts and at >= has(id, "till")
    return has(id, "active") == 1 and (world.get(section, object, key) >= step.target or isLate)
end

local function allowed(question, allows)
    local items = {}
    eachTurn(question, function(id, step, code) if allows(id, step, question.at) then items[id] = { code } end end)
    return { Items = items }
end

function zo.getCanStartedAchievementsInfo(_, question)
    return allowed(question, function(id, _, at) return canStart(id, at) end)
end

function zo.getCanBeFinishedAchievementsInfo(_, question) return allowed(question, canFinish) end

function zo.getAchievementsConnectionInfo()
    local info = { start = {}, complete = {} }
    eachTurn({}, function(id, _, code)
        local number = groupOf(id).number
        info.start[number] = info.start[number] or {}
        info.complete[number] = info.complete[number] or {}
        info.start[number][id], info.complete[number][id] = { code }, { code }
    end)
    return info
end

function zo.getAchievementsTimersParams(_, question)
    local times = { TillTimers = {}, NextTimers = {} }
    eachTurn(question, function(id, step, code)
        if has(id, "active") == 0 then times.NextTimers[id] = { Code = code, TimerAt = has(id, "next_at") } end
        if has(id, "active") == 1 and step.lasts then times.TillTimers[id] = { Code = code, TimerAt = has(id, "till") } end
    end)
    return times
end

function zo.canClaimAchievementReward(_, question)
    if has(question.achievementsGroupId, "code") > question.achievementCode then return { success = true } end
    return { success = false, error = { Key = "achievement_is_not_finished" } }
end

function rules.startAchievements(_, command)
    eachTurn(command, function(id, step)
        if canStart(id, command.at) then
            world.update("ach_groups", id, { active = 1, till = command.at + (step.lasts or 0) })
        end
    end)
end

function rules.finishAchievements(_, command)
    eachTurn(command, function(id, step, code)
        if canFinish(id, step, command.at) then
            world.update("ach_groups", id, { active = 0, code = code + 1, next_at = command.at + (step.pause or 0) })
        end
    end)
end
