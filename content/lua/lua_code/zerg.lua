-- The zerg campaign and the hive that it leads to. The campaign goes through these states, some of them for a day.

local NONE, FIRST_DAY, OPEN, OVER, REFUELLING, HIVE = 0, 1, 4, 5, 6, 10
local day = 86400
local firstAsteroid, lastAsteroid = 500301, 500303
local hiveCell = 40 -- Only views of their own show these buildings.
local refused = { code = "bad action" }

local function lacks(class) return world.get("user", "buildings", class) == 0 end

local afterADay = { [FIRST_DAY] = OPEN, [OVER] = REFUELLING, [REFUELLING] = HIVE }

local function stateAfter(state, hasWaited) -- Who begins with a hive has no campaign before him.
    if state == NONE then return lacks(95100) and not needsCenter(record("items", firstAsteroid)) and FIRST_DAY end
    if state == OPEN then
        return world.get("user", "campaign", record("items", lastAsteroid).campaign_id) > 0 and OVER
    end
    return hasWaited and afterADay[state]
end

-- Whoever was away for days finds all of them over.
function rules.updateZergCampaign(_, command)
    local state, since = world.get("zerg", "campaign_state", "state"), world.get("zerg", "campaign_state", "since")
    local reached = stateAfter(state, command.at >= since + day)
    if not reached then return refused end
    while reached do
        since = afterADay[state] and since + day or command.at
        state = reached
        reached = stateAfter(state, command.at >= since + day)
    end
    -- The client counts down to "at" beside the ship.
    world.update("zerg", "campaign_state", { state = state, since = since, at = since + day })
end

-- The hive's buildings and creatures wait for the genetic laboratory, and creatures for experience, too.
function needsHive(item)
    local lab, experience = record("items", world.get("user", "upgrades", 45000)), item.UnitExpRequired or 0
    local needed, level = item.GeneticLabLevelRequired or 0, lab and lab.level or 0
    if needed > level then
        return { code = "genetic lab upgrade level mismatch", expected = needed, actual = level,
                 class_id_to_fix = 45000, action_to_fix = "upgrade" }
    end
    if experience > world.get("user", "resources", "zerg_unit_exp") then
        return { code = "not enough zerg unit exp", expected = experience }
    end
end

-- The hive comes once, when the campaign is over. Some players begin with one.

local function isFirst(marker)
    local first = world.get("zerg", marker, "val") == 0 and world.get("zerg", "campaign_state", "state") >= OVER
    if first then world.set("zerg", marker, "val", 1) end
    return first
end

local function newId()
    local last = 0
    for _, id in ipairs(model_get_keys("map")) do last = math.max(last, math.tointeger(tonumber(id)) or 0) end
    return last + 1
end

local function found(code, place, values, at)
    local id = newId()
    world.update("map", id, { code = code, x = hiveCell + 6 * place, y = hiveCell })
    world.update("map", id, values)
    world.add("user", "buildings", record("items", code).class_id, 1)
    finishBuilding(id, at)
    return id
end

function rules.foundHive(_, command)
    if not isFirst("zerg_objects_added") then return refused end
    for place, class in ipairs({ 45000, 96100, 95100 }) do
        if lacks(class) then found(class + 1, place, {}, command.at) end
    end
end

function rules.foundHiveFactory(_, command)
    if not isFirst("zerg_base_factories_added") then return refused end
    if not lacks(55100) then return end
    local factory = found(55101, 4, {}, command.at)
    local belongs = { factory_id = factory }
    world.update("map", factory, { spaceport_id = found(66101, 5, belongs, command.at),
                                   research_id = found(55201, 5, belongs, command.at),
                                   units_lab_id = found(55301, 5, belongs, command.at) })
end

function rules.giveFirstLarvae()
    if not isFirst("initial_larva_added") then return refused end
    world.set("user", "resources", "larva", math.max(world.get("user", "resources", "larva"), 20))
end

-- The cells of the ziggurat open with experience, which feeding brings. Each holds one zerg.

local function cellIsOpen(cell)
    local needed = record("constants", "ruzoz_cells_unit_exp").value[cell]
    return needed and world.get("user", "resources", "zerg_unit_exp") >= math.tointeger(tonumber(needed))
end

function rules.buildZerg(_, command)
    local cell, unit = command.cell_index, unitOfClass(command.unit_class_id)
    if not unit or not is(unit, "ruzoz") or not cellIsOpen(cell) then return refused end
    if world.get("ruzoz_cells", cell, "unit_class") ~= 0 then return refused end
    world.update("ruzoz_cells", cell, { unit_class = unit.class_id, [unit.Resource] = unit.Cost })
    return firstOf(needsHive(unit), pay(unit.Resource, unit.Cost))
end

local function factoryWith(class)
    for _, factory in ipairs(model_get_keys("zerg_base_factory_units")) do
        if world.get("zerg_base_factory_units", factory, class) > 0 then return factory end
    end
end

-- What a kind of unit changes stands in ZergReforge, under the code of its first level.
function rules.feedZerg(_, command)
    local cell, class = command.cell_index, command.unit_class
    local zerg, eaten, factory = unitOfClass(world.get("ruzoz_cells", cell, "unit_class")), unitOfClass(class),
        factoryWith(class)
    if not zerg or not factory then return refused end
    local housing = world.get("ruzoz_cells", cell, "housing") + eaten.HousingSpace
    if housing > zerg.SacrificeHousingSpaceLimit then return refused end
    world.add("zerg_base_factory_units", factory, class, -1)
    world.add("zerg_base_factory_units", factory, "total", -eaten.HousingSpace)
    world.set("ruzoz_cells", cell, "housing", housing)
    world.add("user", "resources", "zerg_unit_exp", 100 * eaten.HousingSpace)
    return { action_params = { eaten_code = class + 1, zerg_code = zerg.code, chance = command.at + housing } }
end
