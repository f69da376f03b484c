-- The holiday tree and its event.

local ready, open, closing, finished = 2, 2, 3, 2 -- of the tree, of the event twice, of a task

function runningEvent() return world.get("special_event", "data", "code") end

function rules.duringEvent()
    if world.get("special_event", "data", "state") == open then return end
    return { code = "special event is not started available state" }
end

function findOrnaments() -- under what was cleared
    if rules.duringEvent() then return end
    world.add("user", "resources", "ornament", 5)
    world.add("special_event", "data", "cleared", 1)
end

local function plantTree(code) -- where the land has its place, beside the base
    local last = 0
    for _, id in ipairs(model_get_keys("map")) do last = math.max(last, math.tointeger(tonumber(id)) or 0) end
    world.update("map", last + 1, { code = code, state = ready, x = -33, y = -2 })
    return last + 1
end

local function eventOf(code) return record("special_events", tostring(code)) or record("special_events", code) end

-- The gifts of the tree's levels come one after the other. A gift is named by its level's code.
local function nextGift(tree, event)
    local claimed, code = world.get("map", tree, "reward"), world.get("map", tree, "code")
    local gift = record("items", claimed == 0 and event.FirstItemCode or record("items", claimed).UpgradeTo or 0)
    return gift and gift.code <= code and gift or nil
end

local function giftCount(gift) return grownCount(nameOfReward(gift.RewardType), gift.RewardValue) end

local function takeTreeAway(tree)
    local event = eventOf(runningEvent())
    local gift = event and nextGift(tree, event)
    while gift do
        keepUnclaimed(gift.RewardType, nil, giftCount(gift))
        world.set("map", tree, "reward", gift.code)
        gift = nextGift(tree, event)
    end
    world.update("map", tree, { code = 0, state = 0, x = 0, y = 0, reward = 0 })
end

-- Who has finished one and not taken its reward has it now.
local function renewTasks(event)
    for _, id in ipairs(sortedKeys(global_config.quests)) do
        local task, status = global_config.quests[id], world.get("quests", id, "status")
        if holds(task.special_events, tostring(event)) and status ~= 0 then
            local unpaid = status == finished and world.get("quests", id, "reward") == 0 and task.gives or {}
            for _, good in ipairs(sortedKeys(unpaid)) do giveReward(good, "", unpaid[good]) end
            world.update("quests", id, { status = 0, reward = 0 })
        end
    end
end

-- The same event comes again with its tasks, and its tree is decorated with what the last one has left, too. Who has been
-- away meanwhile gets a new tree, unless nobody can decorate one any more. A newcomer has enough to learn without one.
function rules.processEvents(_, command)
    if world.get("user", "tutor", "completed") == 0 then return { code = "bad action" } end
    local tree, code = world.get("special_event", "data", "object_id"), command._event
    local state, ends = command._state, command._end
    if runningEvent() ~= code or command.at >= world.get("special_event", "data", "ends_at") then
        if tree ~= 0 then takeTreeAway(tree) end
        renewTasks(code)
        if state == closing then code, state, ends = 0, 0, 0 end
        local event = eventOf(code)
        tree = event and plantTree(event.FirstItemCode) or 0
        world.set("special_event", "data", "cleared", 0)
    end
    world.update("special_event", "data", { code = code, state = state, ends_at = ends, object_id = tree })
end

function rules.payTreeGift(_, command)
    local event = eventOf(runningEvent())
    local gift = event and nextGift(command.object_id, event)
    if not gift then return { code = "bad action" } end
    world.set("map", command.object_id, "reward", gift.code)
    return giveReward(gift.RewardType, "", giftCount(gift))
end

-- The squad helps with ornaments. Requests and gifts stand with the server.
function rules.askForOrnaments(_, command)
    local refusal = rules.duringEvent()
    if refusal then return refusal end
    if world.get("special_event", "data", "request_at") >= command.at then return { code = "you have active request" } end
    local function constant(name) return record("constants", "special_event_resource_" .. name).value end
    world.set("special_event", "data", "request_at", command.at + constant("request_interval"))
    return { action_params = { _special_event_code = runningEvent(),
                               _limit = constant("request_limit"),
                               _user_limit = constant("one_user_donate_limit") } }
end

function rules.giveOrnament() return rules.duringEvent() or pay("ornament", 1) end

function rules.takeOrnaments(_, command)
    world.add("user", "resources", "ornament", command.res_count)
    return { action_params = { _special_event_code = runningEvent() } }
end
