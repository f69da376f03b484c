-- The holiday tree and its event.

local ready, open = 2, 2 -- of the tree, of the event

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

-- The same event comes again. Who has been away meanwhile gets a new tree. A newcomer has enough to learn without one.
function rules.processEvents(_, command)
    if world.get("user", "tutor", "completed") == 0 then return { code = "bad action" } end
    local tree = world.get("special_event", "data", "object_id")
    if runningEvent() ~= command._event or command.at >= world.get("special_event", "data", "ends_at") then
        if tree ~= 0 then world.update("map", tree, { code = 0, state = 0, x = 0, y = 0, reward = 0 }) end
        local event = record("special_events", tostring(command._event)) or record("special_events", command._event)
        tree = event and plantTree(event.FirstItemCode) or 0
        world.set("user", "resources", "ornament", 0)
        world.set("special_event", "data", "cleared", 0)
    end
    world.update("special_event", "data",
        { code = command._event, state = command._state, ends_at = command._end, object_id = tree })
end

-- The gifts of the tree's levels come one after the other.
function rules.payTreeGift(_, command)
    local id = command.object_id
    local claimed, code = world.get("map", id, "reward"), world.get("map", id, "code")
    local event = record("special_events", tostring(runningEvent())) or record("special_events", runningEvent())
    if not event then return { code = "bad action" } end
    local gift = record("items", claimed == 0 and event.FirstItemCode or record("items", claimed).UpgradeTo or 0)
    if not gift or gift.code > code then return { code = "bad action" } end
    world.set("map", id, "reward", gift.code)
    return giveReward(gift.RewardType, "", gift.RewardValue)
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
