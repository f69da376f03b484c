-- A watched video brings some deduvas. The videos of a day are steps, each with its own amounts; after the last one the
-- player waits for the next day.

local videos, day = 3151, 86400

local function amountFor(step, seed)
    local amounts = record("quests", videos)[step]
    return math.tointeger(tonumber(amounts[rnd(seed, 0, 1000000) % #amounts + 1]))
end

function rules.rewardVideo(_, command)
    local quest, at = record("quests", videos), command.at
    if world.get("quests", videos, "status") ~= 1 or world.get("quests", videos, "at") > at then
        return { code = "no_video_now" }
    end
    local watched = world.get("user", "ads", "watched_today") + 1
    world.add("user", "resources", "spice", amountFor(quest.steps_rewards[watched], at))
    local isLast = watched >= #quest.steps_rewards
    world.set("user", "ads", "watched_today", isLast and 0 or watched)
    if not isLast then return { action_params = { has_more_videos = 1 } } end
    local tomorrow = at - at % day + day
    world.set("quests", videos, "at", tomorrow)
    return { action_params = { next_video_at = tomorrow } }
end
