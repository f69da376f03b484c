-- Building, upgrading and collecting. A rule goes on after a refusal, as a list of modifiers does, since the screens
-- read prices from what a dry run has changed. The first refusal counts.

local building, ready = 1, 2

function centerConfig() return record("items", world.get("user", "upgrades", 40100)) end

function needsCenter(item)
    local needed, level = item.CommandCenterLevel or 0, centerConfig().level
    if needed <= level then return end
    return { code = "command center upgrade level mismatch", expected = needed, actual = level,
             class_id_to_fix = 40100, action_to_fix = "upgrade" }
end

local function needsRoom(item)
    if world.get("user", "buildings", item.class_id) < (centerConfig()[item.class_id] or 999) then return end
    return { code = "limit has been reached", res = "", class_id_to_fix = 40100, action_to_fix = "upgrade" }
end

function priceToBuild(item) -- one more of them
    local prices = item.CostProgressive
    local price = prices and item.level == 1 and prices[world.get("user", "buildings", item.class_id) + 1]
    return price and math.tointeger(price) or item.BuildCost
end

local function provide(id, item, before)
    for _, place in ipairs(sortedKeys(item.provides)) do
        local key, words = item.provides[place], {}
        for word in place:gmatch("[^/]+") do
            local sign, name = word:sub(1, 1), word:sub(2)
            words[#words + 1] = word == "self" and id or sign == "#" and world.get("map", id, name)
                or sign == "$" and item[name] or word
        end
        local earlier = before and before.provides and before.provides[place] and before[key] or 0
        world.add(words[1], words[2], words[3], key == "self" and id or item[key] - earlier)
    end
end

function finishBuilding(id, at)
    local item = record("items", world.get("map", id, "code"))
    local before, factory = record("items", item.UpgradeFrom or 0), world.get("map", id, "factory_id")
    world.set("map", id, "state", ready)
    world.set("map", id, "at", 0)
    world.set("user", "upgrades", item.class_id, math.max(world.get("user", "upgrades", item.class_id), item.code))
    world.add("user", "stats", "exp", item.exp or 0)
    provide(id, item, before)
    if is(item, "collector") and not before then world.set("map", id, "collected_at", at) end
    if is(item, "spaceport_storage") and not before then world.set("map", id, "last_harvest_at", at) end
    if is(item, "units_lab") then world.set("map", factory, "lab_code", item.code) end
    if world.get("map", id, "not_upgraded") ~= 0 then
        world.set("map", id, "not_upgraded", 0)
        world.add("user", "buildings", item.class_id, 1)
    end
    if is(item, "research_center") then -- Its level is the factory's.
        local class = record("items", world.get("map", factory, "code")).class_id
        local code = class + item.level
        world.set("map", factory, "code", code)
        world.set("user", "upgrades", class, math.max(world.get("user", "upgrades", class), code))
    end
end

-- How long work takes with the player's time boosts, which this game does not have. Progress bars ask for it.
function zo.getPeriod(_, question)
    return { action_params = { _period_changed = question._period } }
end

local function beginWork(id, item, price, at)
    local refusal = firstOf(pay(item.BuildResource, price), takeBuilders(item.need_builder or 0))
    world.set("map", id, "code", item.code)
    world.set("map", id, "state", building)
    world.set("map", id, "at", at + item.BuildTime)
    if item.BuildTime == 0 and (item.need_builder or 0) == 0 then finishBuilding(id, at) end
    return refusal
end

local function build(id, item, x, y, at)
    if world.get("map", id, "code") ~= 0 then return { code = "map_id_already_exists" } end
    local refusal, price = firstOf(needsCenter(item), needsRoom(item)), priceToBuild(item)
    world.set("map", id, "x", x)
    world.set("map", id, "y", y)
    world.add("user", "buildings", item.class_id, 1)
    return firstOf(refusal, beginWork(id, item, price, at))
end

function rules.build(_, command)
    local item = record("items", command.object_code)
    if not item.ShopCategory then return { code = "bad action" } end
    return build(command.object_id, item, command.x, command.y, command.at)
end

-- The command goes to a free research center. The ruin beside it becomes the new factory's military base.
function rules.buildFactory(_, command)
    local center, factory = command.object_id, command.new_id
    local yard, lab = world.get("map", center, "ruin_id"), world.get("map", center, "free_lab_id")
    if yard == 0 then return { code = "limit has been reached", res = "" } end
    local x, y = world.get("map", center, "x"), world.get("map", center, "y") - 5
    local refusal = build(factory, record("items", 50101), x, y, command.at)
    world.update("map", factory, { research_id = center, spaceport_id = yard, units_lab_id = lab })
    world.update("map", center, { factory_id = factory, ruin_id = 0, free_lab_id = 0 })
    world.update("map", lab, { code = 50200, state = ready, x = x + 2, y = y - 6, factory_id = factory })
    world.set("map", lab, "not_upgraded", 1)
    world.update("map", yard, { code = 60101, factory_id = factory })
    world.add("user", "buildings", 60100, 1)
    finishBuilding(yard, command.at)
    return refusal
end

-- A repaired ruin is a ruin with a new factory.
function rules.repairYard(_, command)
    local center, last = 0, 0
    for _, key in ipairs(model_get_keys("map", "")) do
        local id = math.tointeger(key)
        last = math.max(last, id)
        if world.get("map", id, "ruin_id") == command.object_id then center = id end
    end
    return rules.buildFactory(nil, { object_id = center, new_id = last + 1, at = command.at })
end

function rules.upgrade(_, command)
    local id = command.object_id
    local item = record("items", world.get("map", id, "code"))
    if not item then return { code = "bad action" } end
    local better = record("items", item.UpgradeTo or 0)
    if not better then return { code = "max level reached" } end
    if is(item, "research_center") and world.get("map", id, "factory_id") == 0 then return { code = "bad action" } end
    return firstOf(needsCenter(better), needsHive(better), beginWork(id, better, better.BuildCost, command.at))
end

-- Whoever comes back later finds what the building has yielded since it was ready.
function rules.finishBuilding(_, command)
    local item = record("items", world.get("map", command.object_id, "code"))
    freeBuilders(item.need_builder or 0)
    finishBuilding(command.object_id, command.ended)
end

-- What a boost has added to the time since the last collection
local function secondsFromBoost(id, item, at)
    local boosted = math.min(at, world.get("map", id, "boost_till"))
        - math.max(world.get("map", id, "collected_at"), world.get("map", id, "boost_from"))
    return math.max(boosted, 0) * (item.boost_amp - 1)
end

-- A collector keeps no count: it holds what it has made since "collected_at". A battle takes its loot by moving that.
function heldBy(id, at)
    local item = record("items", world.get("map", id, "code"))
    if not item then return 0, {}, 0 end -- It stands in another world than the one that is looked at.
    local seconds = math.max(at - world.get("map", id, "collected_at"), 0) + secondsFromBoost(id, item, at)
    local perHour = raised(item, "ResourcePerHour", "items", model_get)
    return math.min(seconds * perHour // 3600, item.ResourceMax), item, perHour
end

-- A collector knows only one boost. What an earlier one has added goes to its clock, and so outlasts it.
function beginBoost(id, from, till)
    local item = record("items", world.get("map", id, "code"))
    if is(item, "collector") and from ~= world.get("map", id, "boost_from") then
        world.add("map", id, "collected_at", -secondsFromBoost(id, item, from))
    end
    world.update("map", id, { boost_from = from, boost_till = till })
end

storageOf = { uranium = 30200, minerals = 30400, gold_ore = 30600 }

function roomFor(resource) -- What needs no storage has room without end.
    if not storageOf[resource] then return math.maxinteger end
    return math.max(world.get("user", "limits", resource) - world.get("user", "resources", resource), 0)
end

function rules.collect(_, command)
    local id = command.object_id
    local held, item, perHour = heldBy(id, command.at)
    local room = roomFor(item.Resource)
    local taken = math.min(held, room)
    world.set("map", id, "out", held)
    if room == 0 and command.check_limit == 1 then
        return { code = "limit has been reached", res = item.Resource, class_id_to_fix = storageOf[item.Resource],
                 action_to_fix = "upgrade" }
    end
    local answer = { action_params = { upgrade_storages = taken < held and 1 or 0 } }
    if taken == 0 then return answer end
    world.add("user", "resources", item.Resource, taken)
    if world.get("map", id, "boost_from") ~= 0 then world.set("map", id, "boost_from", command.at) end
    world.set("map", id, "collected_at", command.at - (held - taken) * 3600 // perHour)
    return answer
end
