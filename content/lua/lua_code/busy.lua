-- What time and luck do to a base, for the busy world of the journeys. Work goes on by the usual rules, but costs nothing.

local ready, works, day = 2, { [1] = true, [3] = true, [4] = true }, 86400
local refused = { code = "bad action" }

local function isReady(id) return world.get("map", id, "state") == ready end

local function begin(command, resource, price, order)
    world.add("user", "resources", resource, price)
    order.object_id, order.at = command.building, command.at
    return order
end

local function finishSoon(command) -- in some seconds, whatever the rules say
    if not works[world.get("map", command.building, "state")] then return end
    world.set("map", command.building, "at", command.at + command.seconds)
end

-- A builder stays free for the player.
function rules.upgradeByItself(_, command)
    local item = record("items", world.get("map", command.building, "code"))
    local better = item and record("items", item.UpgradeTo or 0)
    if not better or not isReady(command.building) or not is(item, "upgradeable") then return refused end
    if world.get("user", "resources", "builders") < 1 + (better.need_builder or 0) then return refused end
    local refusal = rules.upgrade(nil, begin(command, better.BuildResource, better.BuildCost, {}))
    finishSoon(command)
    return refusal
end

function rules.researchByItself(_, command)
    local laboratory = record("items", world.get("map", command.building, "code"))
    if not laboratory or not is(laboratory, "laboratory") or not isReady(command.building) then return refused end
    for _, class in ipairs(laboratory.UpgradeClasses or {}) do
        local unit = unitOf(world.get("user", "upgrades", class))
        local better = unit and unitOf(unit.UpgradeTo or 0)
        if better and (better.ResearchLevel or better.EvolutionChamberLevelRequired) <= laboratory.level then
            local order = { unit_class_id = math.tointeger(class) }
            local refusal = rules.research(nil, begin(command, unit.UpgradeResource, unit.UpgradeCost, order))
            finishSoon(command)
            return refusal
        end
    end
    return refused
end

function rules.orderByItself(_, command)
    local factory = record("items", world.get("map", command.building, "code"))
    if not factory or not is(factory, "new_factory") or not isReady(command.building) then return refused end
    local class = (factory.CanBuildClasses or {})[1]
    local unit = class and unitOf(world.get("user", "upgrades", class))
    if not unit then return refused end
    return rules.orderUnit(nil, begin(command, unit.Resource, unit.Cost, { unit_class_id = math.tointeger(class) }))
end

function rules.endWork(_, command)
    if not works[world.get("map", command.building, "state")] then return refused end
    if world.get("map", command.building, "at") <= command.at then return refused end
    world.set("map", command.building, "at", command.at)
end

-- The client asks for the level itself, which gives back the spice: a journey may count his own.
function rules.reachNextLevel()
    local level = record("levels", world.get("user", "stats", "level"))
    if not level or level.exp <= world.get("user", "stats", "exp") then return refused end
    if world.get("user", "resources", "spice") < 5 then return refused end
    world.add("user", "resources", "spice", -5)
    world.set("user", "stats", "exp", level.exp)
end

function rules.landFreighter(_, command)
    local item = record("items", world.get("map", command.building, "code"))
    if not item or not is(item, "spaceport_storage") or not isReady(command.building) then return refused end
    world.set("map", command.building, "last_harvest_at", command.at - day)
end

function rules.endOffers(_, command)
    local refusal = refused
    for _, kind in ipairs({ "first_offer", "smart_offer" }) do
        if world.get(kind, "common", "to") > command.at then
            world.set(kind, "common", "to", command.at)
            refusal = nil
        end
    end
    return refusal
end

-- The next one begins when the client looks for it.
function rules.endSeason(_, command)
    if world.get("pass", "season", "id") == 0 then return refused end
    world.set("pass", "season", "from", command.at - 32 * day)
end

-- As many of each item as he may keep, for whoever tries them all
function rules.findItems()
    for _, code in ipairs(sortedKeys(global_config.inventory)) do
        world.set("inventory_general", code, "count", record("inventory", code).limit or 1)
    end
end

-- For whoever tries all buttons: with full hands and empty ones, and on what a battle has left

function rules.changeFortune(_, command) -- "rich": 1 or 0
    local function own(name, count) world.set("user", "resources", name, command.rich * count) end
    for _, good in ipairs(sortedKeys(storageOf)) do own(good, world.get("user", "limits", good) * 9 // 10) end
    for _, name in ipairs(model_get_keys("user", "resources")) do
        if name:find("^%l+_[fsc][rh]$") then own(name, 50) end -- crystals
    end
    own("spice", 100000)
    own("larva", 20)
    own("statue_booster", 3)
end

function rules.wearOut(_, command)
    local id, item = command.building, record("items", world.get("map", command.building, "code"))
    if not item or not isReady(id) then return refused end
    if item.max_attacks then return world.set("map", id, "attacks_left", 0) end
    if is(item, "bomb_new") then return world.set("map", id, "state", 4) end
    if is(item, "heroplace") then
        return rules.healHero(nil, { object_id = id, hp_lost = math.maxinteger, at = command.at })
    end
    if is(item, "new_factory") then return world.set("reinforce", id, item.CanBuildClasses[1], 1) end
    if item.class_id == 90100 then return world.set("user", "resources", "energy", 0) end
    return refused
end
