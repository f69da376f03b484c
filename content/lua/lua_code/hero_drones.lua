-- The drones of heroes. Each level of their laboratory unlocks two, and a hero takes one into battle.

local laboratoryClass = 11200
local available, upgrading, locked = 0, 1, 2

local function laboratory()
    for _, id in ipairs(model_get_keys("map")) do
        local item = record("items", world.get("map", id, "code"))
        if item and item.class_id == laboratoryClass then return item, id end
    end
    return { level = 0, UpgradeClasses = {} }, 0
end

local function levelFor(class)
    local lab = record("items", laboratoryClass + 1)
    while lab and not holds(lab.CanBuildClasses, tostring(class)) do lab = record("items", lab.UpgradeTo or 0) end
    return lab and lab.level or math.maxinteger
end

local function droneOf(class)
    return record("units", math.max(world.get("user", "upgrades", class), class + 1))
end

local function carrierOf(class)
    for _, hero in ipairs(model_get_keys("heroes")) do
        if world.get("heroes", hero, "connected_drone") == class then return hero end
    end
end

local function iconOf(hero) return tostring(record("heroes", world.get("heroes", hero, "code")).class_id) end

-- The values of a label are looked up as keys, and large numbers are the keys of descriptions.
local function priceOf(drone)
    return { Format = "drones_upgrade_for",
             Values = { grouped(drone.UpgradeCost) .. " <sprite name=" .. drone.UpgradeResource .. ">" } }
end

local function widgetOf(class, lab, id)
    local drone, carrier, needed = droneOf(class), carrierOf(class), levelFor(class)
    local busy, isLast = world.get("map", id, "upgrade_class"), not drone.UpgradeTo
    local state = busy == class and upgrading or needed > lab.level and locked or available
    local time = state == upgrading and "#@" .. world.get("map", id, "at") .. "##" or drone.UpgradeTime .. "[t]"
    return {
        ClassId = class, Code = drone.code, Title = { Key = "unit_" .. class }, Icon = tostring(class), State = state,
        ConnectedHeroIcon = carrier and iconOf(carrier) or "", Level = drone.level, UpgradeLevel = drone.level + 1,
        UpgradePrice = isLast and { Key = "flr_max_level_text" } or priceOf(drone),
        UpgradeTime = { Value = isLast and "" or time }, IsMaxLevel = isLast,
        LockedText = { Format = "fs_drones_factory_required", Values = { tostring(needed) } },
        CanUpgrade = state == available and busy == 0, ShowSelectButton = state ~= locked,
        InstantUpgradeButton = { Text = { Key = "fso_finish_now" }, IsVisible = state == upgrading }
    }
end

function zo.getHeroDronesModel()
    local lab, id = laboratory()
    local models = {}
    for place, class in ipairs(lab.UpgradeClasses) do models[place] = widgetOf(math.tointeger(class), lab, id) end
    return { Title = { Key = "drones_title" }, DroneWidgetModels = models }
end

function zo.getHeroDroneSelectorModel(_, class)
    local models = {}
    for _, hero in ipairs(model_get_keys("heroes")) do
        local drone = world.get("heroes", hero, "connected_drone")
        models[#models + 1] = { HeroId = math.tointeger(hero), HeroIcon = iconOf(hero), ConnectedDrone = drone,
                                ConnectedDroneIcon = drone > 0 and tostring(drone) or "", IsSelected = drone == class }
    end
    table.sort(models, function(one, other) return one.HeroId < other.HeroId end)
    return { SelectorElementModels = models }
end

local red, blue = 0, 5 -- Each is followed by the colour of what an upgrade adds.

-- A bar of an info window: a value against its highest, and what the next level adds. Damage is red on every card.
function infoLine(name, icon, value, better, most, unit)
    local text = grouped(value) .. (unit or "")
    if better > value then text = text .. " #G+" .. grouped(better - value) .. (unit or "") .. "##" end
    local color = icon:find("damage") and red or blue
    return { Name = { Key = name }, Icon = icon, ProgressDescription = { Value = text },
             Progress = { Value = value / most, Color = color },
             NextProgress = { Value = better / most, Color = color + 1 } }
end

function infoField(name, icon, value) return { Name = { Key = name }, Icon = icon, Value = value } end

local function damageOf(drone) return drone.Damage * 1000 // drone.AttackSpeed end

-- It tells what the drone's hero gains, as `addDrone` counts it.
function zo.getUnitInfo(_, question)
    local drone = record("units", question.code)
    if not drone then return end
    local better, best = question.withNext and record("units", drone.UpgradeTo or 0) or drone, drone
    while best.UpgradeTo do best = record("units", best.UpgradeTo) end
    local health = infoLine("army_hitpoints", "ui_icon_hitpoints", drone.Hitpoints, better.Hitpoints, best.Hitpoints)
    health.Description = { Key = "army_hitpoints_about" }
    local damage = infoLine("fbu_damage_per_seconds_label_text", "ui_icon_damage", damageOf(drone), damageOf(better),
        damageOf(best))
    damage.Description = { Key = "army_damage_about" }
    local carrier = carrierOf(drone.class_id)
    local shootsBullets = carrier and record("heroes", world.get("heroes", carrier, "code")).BulletItemClassId
    return {
        Title = { Key = "unit_" .. drone.class_id }, Description = { Key = tostring(drone.class_id) },
        Level = { Format = "fbu_counter_level_text", Values = { tostring(drone.level) } },
        Prefab = "Units/" .. drone.code .. ".1",
        LineInfoData = { health, not shootsBullets and damage or nil },
        FieldInfoData = {
            better ~= drone
                and infoField("army_upgrade_time", "ui_icon_duration", { Value = drone.UpgradeTime .. "[t]" }) or nil
        },
        UpgradeButton = { Text = priceOf(drone), IsVisible = better ~= drone }
    }
end

-- A drone belongs to the player from the first command that names it.
local function take(class)
    local lab = laboratory()
    if levelFor(class) > lab.level then return { code = "can not upgrade unit of this type" } end
    world.set("user", "upgrades", class, droneOf(class).code)
end

function rules.takeDrone(_, command) return take(command.unit_class_id) end

local function release(class)
    local carrier = carrierOf(class)
    if carrier then world.set("heroes", carrier, "connected_drone", 0) end
    world.set("hero_drones", class, "hero_id", 0)
end

function rules.disconnectDrone(_, command) release(command.droneClassId) end

function rules.connectDrone(_, command)
    if world.get("heroes", command.heroId, "code") == 0 then return { code = "bad action" } end
    local replaced = world.get("heroes", command.heroId, "connected_drone")
    if replaced ~= 0 then release(replaced) end
    release(command.droneClassId)
    world.set("heroes", command.heroId, "connected_drone", command.droneClassId)
    world.set("hero_drones", command.droneClassId, "hero_id", command.heroId)
    return take(command.droneClassId)
end
