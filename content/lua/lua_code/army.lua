-- Factories and laboratories. The unit in production is "out", those behind it wait in the queue "a", and "line" is the
-- room that all of them will take.

local ready, working = 2, 3

function unitOf(code) return record("units", code) or record("units_specials", code) end

function unitOfClass(class) return unitOf(world.get("user", "upgrades", class)) end

local function makes(factory, class)
    for _, key in ipairs({ "code", "lab_code" }) do
        local item = record("items", world.get("map", factory, key))
        if item and holds(item.CanBuildClasses, tostring(class)) then return true end
    end
    return false
end

local function sectionOf(factory)
    return record("items", world.get("map", factory, "code")).zerg_base and "zerg_base_factory_units" or "factory_units"
end

local function beginUnit(factory, class, at)
    local seconds = boosted(factory, unitOfClass(class).BuildTime, at)
    world.update("map", factory, { out = class, state = working, at = at + seconds })
end

local function goOn(factory, command)
    if command.next_class ~= 0 then return beginUnit(factory, command.next_class, command.at) end
    world.update("map", factory, { out = 0, state = ready, at = 0 })
end

-- Whoever orders other units than those he has lost gives up the lost ones that they leave no room for.
local function keepLossesThatFit(factory)
    local room = world.get("map", factory, "limit") - world.get(sectionOf(factory), factory, "total")
        - world.get("map", factory, "line")
    for _, class in ipairs(model_get_keys("reinforce", tostring(factory))) do
        local lost, space = world.get("reinforce", factory, class), unitOfClass(class).HousingSpace
        local kept = math.min(lost, math.max(room, 0) // space)
        if kept < lost then world.set("reinforce", factory, class, kept) end
        room = room - kept * space
    end
end

-- A factory keeps an account of what was paid for the units that it has yet to make: research makes them dearer.
local function noteOrder(factory, unit)
    world.add("unit_orders", factory, unit.class_id, 1)
    world.add("unit_orders", factory, "paid_" .. unit.class_id, unit.Cost)
end

-- It answers with what one of them has cost. Older games kept no account.
local function closeOrder(factory, unit)
    local count = world.get("unit_orders", factory, unit.class_id)
    if count == 0 then return unit.Cost end
    local paid = world.get("unit_orders", factory, "paid_" .. unit.class_id) // count
    world.add("unit_orders", factory, unit.class_id, -1)
    world.add("unit_orders", factory, "paid_" .. unit.class_id, -paid)
    return paid
end

function rules.orderUnit(_, command)
    local factory, class = command.object_id, command.unit_class_id
    if not makes(factory, class) then return { code = "can not build unit of this type" } end
    local unit = unitOfClass(class)
    local taken = world.get(sectionOf(factory), factory, "total") + world.get("map", factory, "line")
    local isFull = taken + unit.HousingSpace > world.get("map", factory, "limit")
    world.add("map", factory, "line", unit.HousingSpace)
    noteOrder(factory, unit)
    if world.get("reinforce", factory, class) > 0 then world.add("reinforce", factory, class, -1) end
    keepLossesThatFit(factory)
    if world.get("map", factory, "state") == ready then beginUnit(factory, class, command.at) end
    return firstOf(isFull and { code = "military base is full" }, pay(unit.Resource, unit.Cost))
end

local function takeIn(factory, class)
    local section, unit = sectionOf(factory), unitOfClass(class)
    world.add(section, factory, class, 1)
    world.add(section, factory, "total", unit.HousingSpace)
    if section == "factory_units" then
        world.add("army", unit.code, "count", 1)
        world.add("user", "units", "count", unit.HousingSpace)
    end
end

function rules.finishUnit(_, command)
    local factory = command.object_id
    local class = world.get("map", factory, "out")
    takeIn(factory, class)
    closeOrder(factory, unitOfClass(class))
    world.add("map", factory, "line", -unitOfClass(class).HousingSpace)
    goOn(factory, command)
end

-- For his first battles headquarters fills the new commander's factory with marines.
function rules.buildTutorialUnits(_, command)
    local factory, marine = command.factory_id, 100
    if world.get("user", "tutor", "completed") ~= 0 or not makes(factory, marine) then return { code = "bad action" } end
    local taken = world.get("factory_units", factory, "total") + world.get("map", factory, "line")
    local room = world.get("map", factory, "limit") - taken
    for _ = 1, room // unitOfClass(marine).HousingSpace do takeIn(factory, marine) end
end

-- The whole price comes back.
function rules.cancelUnit(_, command)
    local unit = record("units", command.unit_code)
    if not unit then return end -- The queue has no such place any more, and the command is refused for that.
    world.add("map", command.object_id, "line", -unit.HousingSpace)
    world.add("user", "resources", unit.Resource, closeOrder(command.object_id, unit))
    if command.is_first == 1 then goOn(command.object_id, command) end
end

function rules.forgetLosses(_, command)
    for _, class in ipairs(model_get_keys("reinforce", tostring(command.object_id))) do
        world.set("reinforce", command.object_id, class, 0)
    end
end

function rules.research(_, command)
    local id, class = command.object_id, command.unit_class_id
    local laboratory, unit = record("items", world.get("map", id, "code")), unitOfClass(class)
    if not unit or not holds(laboratory.UpgradeClasses, tostring(class)) then
        return { code = "can not upgrade unit of this type" }
    end
    local better = unitOf(unit.UpgradeTo or 0)
    if not better then return { code = "this type of unit has already been upgraded to max level" } end
    local needed = better.ResearchLevel or better.EvolutionChamberLevelRequired
    local tooLow = needed > laboratory.level
        and { code = "incorrect laboratory level", expected = needed, actual = laboratory.level,
              class_id_to_fix = laboratory.class_id, action_to_fix = "upgrade" }
    world.update("map", id, { upgrade_class = class, state = working, at = command.at + unit.UpgradeTime })
    return firstOf(tooLow, needsHive(better), pay(unit.UpgradeResource, unit.UpgradeCost))
end

-- Half of the price comes back.
function rules.cancelResearch(_, command)
    local unit = unitOfClass(world.get("map", command.object_id, "upgrade_class"))
    world.add("user", "resources", unit.UpgradeResource, unit.UpgradeCost // 2)
    world.update("map", command.object_id, { upgrade_class = 0, state = ready, at = 0 })
end

-- The level that each follower of the unit should have, by class.
function followersOf(unit)
    local codes = {}
    for _, class in ipairs(unit.followers or {}) do codes[tonumber(class)] = class + unit.level end
    return codes
end

-- The units that are there become the better ones, too.
function rules.finishResearch(_, command)
    local class = world.get("map", command.object_id, "upgrade_class")
    local unit = unitOfClass(class)
    local count = world.get("army", unit.code, "count")
    world.set("user", "upgrades", class, unit.UpgradeTo)
    for follower, code in pairs(followersOf(unitOf(unit.UpgradeTo))) do
        world.set("user", "upgrades", follower, code)
    end
    world.set("map", command.object_id, "upgrade_class", 0)
    world.add("user", "stats", "exp", unit.exp or 0)
    if count == 0 then return end
    world.set("army", unit.code, "count", 0)
    world.set("army", unit.UpgradeTo, "count", count)
end

-- A hero's pad works while he learns, and is broken while he heals.

local broken = 4

local function heroOf(pad)
    local id = world.get("map", pad, "hero_id")
    return record("heroes", world.get("heroes", id, "code")), id
end

function rules.upgradeHero(_, command)
    local hero = heroOf(command.object_id)
    local better = hero and record("heroes", hero.UpgradeTo or 0)
    if not better then return { code = "max level reached" } end
    world.update("map", command.object_id, { state = working, at = command.at + hero.UpgradeTime })
    return firstOf(needsCenter(better), pay(hero.UpgradeResource, hero.UpgradeCost), takeBuilders(1))
end

function rules.finishHeroUpgrade(_, command)
    local hero, id = heroOf(command.object_id)
    world.set("heroes", id, "code", hero.UpgradeTo)
    world.set("user", "upgrades", hero.class_id, hero.UpgradeTo)
    world.add("user", "stats", "exp", hero.exp or 0)
    freeBuilders(1)
end

-- Half of the price comes back.
function rules.cancelHeroUpgrade(_, command)
    local hero = heroOf(command.object_id)
    world.add("user", "resources", hero.UpgradeResource, hero.UpgradeCost // 2)
    world.update("map", command.object_id, { state = ready, at = 0 })
    freeBuilders(1)
end

-- With these he has fought.
local function hitpointsOf(hero, id, at)
    local skin = world.get("cards", world.get("heroes", id, "skin"), "code")
    return zo.getMapObjectConfig(nil, { configSection = "heroes", code = hero.code, heroId = id, skinCode = skin,
                                        at = at }).Hitpoints
end

function rules.healHero(_, command)
    local pad, hero, id = command.object_id, heroOf(command.object_id)
    local whole = hitpointsOf(hero, id, command.at)
    local seconds = hero.regen_time * math.min(command.hp_lost, whole) // whole
    if seconds == 0 then return end
    world.update("map", pad, { state = broken, at = command.at + boosted(pad, seconds, command.at) })
end

function rules.sendRequest(_, command)
    if world.get("user", "squad", "request_at") > command.at then return { code = "bad action" } end
    world.set("user", "squad", "request_at", command.at + itemAt(command.object_id).donate_req_time)
end

-- The next request to the squad, without the wait.
function rules.requestNow(_, command)
    local seconds = world.get("user", "squad", "request_at") - command.at
    if seconds <= 0 then return end
    world.set("user", "squad", "request_at", 0)
    return pay("spice", priceOfTime(seconds))
end
