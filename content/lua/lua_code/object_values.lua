-- Values of what stands on a map or fights, with what skins, modules, statues and the zergs' forge make of them.

-- Rounded away from zero: also who deals ten damage hits harder by three percent.
local function strengthen(values, key, percent)
    local value = values[key]
    if not value then return end
    values[key] = value > 0 and -(-value * (100 + percent) // 100) or value * (100 + percent) // 100
end

local function wear(values, code)
    local card = record("cards", code or 0)
    if not card then return end
    for place, key in ipairs(card.override_fields or {}) do
        values[key] = math.tointeger(card.override_values[place]) or card.override_values[place]
    end
    for _, key in ipairs({ "Hitpoints", "Damage" }) do strengthen(values, key, card.bonus) end
end

-- The drone that a hero carries lends him its hit points and what it would deal between two of his attacks. While it is
-- being upgraded, it stays in its laboratory. Who hurts by his bullet alone has no use for its damage.
local function addDrone(values, question, read)
    local class = read("heroes", tostring(question.heroId), "connected_drone")
    local drone = record("units", read("user", "upgrades", tostring(class)))
    if not drone then return end
    for _, id in ipairs((question.isOpponent and opponent_model_get_keys or model_get_keys)("map")) do
        if read("map", id, "upgrade_class") == class then return end
    end
    values.Hitpoints = values.Hitpoints + drone.Hitpoints
    if values.BulletItemClassId then return end
    values.Damage = values.Damage + drone.Damage * values.AttackSpeed // drone.AttackSpeed
end

-- Voded defends without leaving his place, so the place has his numbers. The rules of a battle count it so, too.
local function armPlace(values, question)
    local read, id = opponent_model_get, tostring(question.mapId)
    if read("map", id, "state") ~= 2 or read("map", id, "dont_defend") ~= 0 then return end
    local heroId = tostring(read("map", id, "hero_id"))
    local hero = zo.getMapObjectConfig(nil, {
        configSection = "heroes", code = read("heroes", heroId, "code"), heroId = heroId, isOpponent = true,
        skinCode = read("cards", tostring(read("heroes", heroId, "skin")), "code"),
        at = question.at, disableWorldBuffs = true -- The place has them.
    })
    if not hero.class_id then return end
    for _, key in ipairs({ "Hitpoints", "Damage", "AttackSpeed", "AirTargets", "GroundTargets" }) do
        values[key] = hero[key]
    end
    values.DefenceAttackRange = hero.AttackRange
end

-- The command center fights as well as its cannon.
local function armCenter(values, id, read)
    local code = read("map", id, "cc_cannon")
    local cannon = record("items", code ~= 0 and code or values.first_cc_cannon_code)
    for _, key in ipairs({ "Damage", "multitarget_dmg", "max_targets", "AttackSpeed", "BulletItemCode", "PerkItemCode" }) do
        values[key] = cannon[key]
    end
end

-- A skin of the ship changes one of its perks.
local skinsOfPerks

local function codeOfShipSkin(perkClass, read)
    if not skinsOfPerks then
        skinsOfPerks = {}
        for _, card in pairs(global_config.cards) do
            if card.perk_class_id then skinsOfPerks[card.perk_class_id] = card.class_id end
        end
    end
    local skin = tostring(skinsOfPerks[perkClass] or 0)
    local ship = read("cards", skin, "map_id")
    return ship > 0 and tostring(read("map", tostring(ship), "skin")) == skin and read("cards", skin, "code") or 0
end

local function wearShipSkin(values, codes, read)
    for _, code in ipairs(codes or { codeOfShipSkin(values.class_id, read) }) do
        local card = record("cards", code)
        if card and card.perk_class_id == values.class_id then wear(values, code) end
    end
end

local function addStatues(values, section, read)
    for _, key in ipairs({ "Hitpoints", "Damage" }) do
        strengthen(values, key, statuesPercent(values, key, section, read))
    end
    if section == "units" then -- A tower's hot ray gets the buff of its damage when it fires.
        local percent = statuesPercent(values, "Damage", section, read)
        for _, key in ipairs({ "overheat_1_dmg", "overheat_2_dmg" }) do strengthen(values, key, percent) end
    end
    if values.ResourcePerHour then values.ResourcePerHour = raised(values, "ResourcePerHour", section, read) end
end

function risesWithDrums(unit) return unit and is(unit, "units") and unit.UpgradeTo end

-- The items "boost_army" and "boost_hero_level" let units and heroes fight one level higher. Only a battle tells when
-- it takes place.
local function isBoosted(kind, question, read)
    if question.configSection == "heroes" then
        return read("heroes", tostring(question.heroId), "boost_till") > question.at
    end
    return not question.isOpponent and risesWithDrums(kind) and read("user", "resources", "army_boost") > question.at
end

function zo.getMapObjectConfig(_, question)
    local read = question.isOpponent and opponent_model_get or model_get
    local kind = record(question.configSection, question.code) or record("units_specials", question.code)
    if question.at and not question.raw and kind and kind.UpgradeTo and isBoosted(kind, question, read) then
        kind = record(question.configSection, kind.UpgradeTo)
    end
    local values = copy(kind)
    if question.raw or not values.class_id then return values end
    if question.isOpponent and tostring(values.class_id) == "46400" then armPlace(values, question) end
    if values.first_cc_cannon_code then armCenter(values, tostring(question.mapId), read) end
    for _, code in ipairs(question.modulesCodes or {}) do wear(values, code) end
    wear(values, question.skinCode)
    if question.configSection == "heroes" then addDrone(values, question, read) end
    wearShipSkin(values, question.activeCardsCodes, read)
    if not question.disableWorldBuffs then addStatues(values, question.configSection, read) end
    return values
end

zo.getHeroConfig = zo.getMapObjectConfig

-- The forge gives a zerg more of what the cell holds; its attacks come faster or slower by parts of ten thousand.
function zo.getZergConfig(_, question)
    local values = zo.getMapObjectConfig(nil, question)
    if question.raw then return values end
    local read, cell = question.isOpponent and opponent_model_get or model_get, tostring(question.zergCellId)
    for name, key in pairs({ dmg = "Damage", hp = "Hitpoints", wall_x = "WallsDmgMultiplerBuff", ms = "MoveSpeed" }) do
        values[key] = (values[key] or 0) + read("ruzoz_cells", cell, name)
    end
    for _, key in ipairs({ "AttackSpeed", "AttackDelay" }) do
        values[key] = (values[key] or 0) * (10000 + read("ruzoz_cells", cell, "as")) // 10000
    end
    return values
end
