-- What an attack needs before it begins.

-- Missions and revenge are free.
function rules.priceScan(_, command)
    local isFree = command.mission or command.revenge
    return { action_params = { scan_cost = isFree and 0 or 5 * centerLevel() * centerLevel() } }
end

local function constant(name) return record("constants", name).value end

-- Only what can land counts: no hero who still learns or heals, and no strike or zerg that he can't pay for.
-- What his squad has given stays away from missions.
local function canLand(at, isMission)
    local function has(resource) return world.get("user", "resources", resource) end
    if world.get("user", "units", "count") > 0 then return true end
    for _, unit in ipairs(model_get_keys("online", "dntu")) do -- what his squad has given; the fallen stay there with 0
        if not isMission and world.get("online", "dntu", unit) > 0 then return true end
    end
    for _, hero in ipairs(model_get_keys("heroes")) do
        if world.get("map", world.get("heroes", hero, "heroplace_id"), "at") <= at then return true end
    end
    for _, class in ipairs(constant("attack_perks_classes")) do
        if has("energy") >= record("units", class + 1).base_energy then return true end
    end
    for _, cell in ipairs(model_get_keys("ruzoz_cells")) do
        local function of(value) return world.get("ruzoz_cells", cell, value) end
        local zerg = unitOfClass(of("unit_class")) -- Each time it lands it costs more.
        local price = zerg and math.min(of("larva") + of("deployed") * zerg.DeployExtraCost, zerg.MaxDeployCost)
        if zerg and has("larva") >= price then return true end
    end
    return false
end

function rules.needArmy(_, command)
    if not canLand(command.at, command.mission) then return { code = "you have no army" } end
end

-- It comes after the price, which the buttons show to a player without an army too.
function rules.beginScan(_, command)
    if command.mission then return end -- It is free to try, and wakes nobody.
    local refusal = rules.needArmy(nil, command)
    if refusal then return refusal end
    local isSafe = world.get("user", "other", "shield") > command.at
    if isSafe and command.check_shield == 1 then return { code = "you have active shield" } end
end

-- The first attacks under a shield only shorten it. What would use it up ends it.
function rules.cutShield(_, command)
    local attacks, shield = world.get("user", "other", "last_scan_shield_counter"), world.get("user", "other", "shield")
    local cut = attacks <= constant("max_shield_attacks") and tonumber(constant("shield_cut_times")[attacks + 1])
    local isCut = command.revenge ~= 1 and cut and cut < shield - command.at
    world.set("user", "other", "last_scan_shield_counter", isCut and attacks + 1 or 0)
    world.set("user", "other", "shield", isCut and shield - cut or 0)
end

-- Stars of a later Command Centre are worth more; a mission pays each of its stars once.
function rules.gainExperience(_, command)
    local stars = math.max(0, math.min(tonumber(command.new_stars_pve or command.stars) or 0, 5))
    world.add("user", "stats", "exp", stars * math.ceil(centerLevel() * centerLevel() / 4))
end

-- A rest point doubles the loot of one battle, or brings its lost units back. Points come by themselves, up to a number.

local doubleLoot, returnUnits = 2, 3

local function restPoints() return world.get("user", "rest_points", "count") end

function rules.gainRestPoints(_, command)
    local most, interval = constant("max_rest_points"), constant("rest_point_interval")
    local nextAt = world.get("user", "rest_points", "next_at")
    if restPoints() >= most or command.at < nextAt then return end
    local gained = nextAt == 0 and most or (command.at - nextAt) // interval + 1
    world.update("user", "rest_points", {
        count = math.min(most, restPoints() + gained),
        next_at = nextAt == 0 and command.at + interval or nextAt + gained * interval
    })
end

function rules.useRestPoint(_, command)
    if command.rest_point ~= doubleLoot and command.rest_point ~= returnUnits then return end
    if restPoints() < 1 then return { code = "no rest points" } end
    if restPoints() >= constant("max_rest_points") then
        world.set("user", "rest_points", "next_at", command.at + constant("rest_point_interval"))
    end
    world.add("user", "rest_points", "count", -1)
    if command.rest_point == returnUnits or command.victory ~= 1 then return end -- The battle has taken no units.
    for _, name in ipairs({ "minerals", "uranium", "gold_ore" }) do -- also what was left behind
        giveReward(name, nil, (command[name .. "_after_splicing"] or 0) - (command[name .. "_available"] or 0))
    end
end
