-- Battles of squad wars. The server tells in the opponent's world how the war stands.

-- The client counts damage and stars as in a mission.
zo.squadWarFillMapObjectsHealth = zo.pveBattlePreparingOpponentWorld
zo.squadWarCalcStars = zo.pveBattleCalcStars

local function war(name) return opponent_model_get("user", "squad_war", name) end

-- Only the best attack on a base counts.
function rules.countWarBattle(_, command)
    local damage = war("base_health") * (command.damage_percent or 0) // 100
    local told = { squad_health = war("health"), squad_damage_before = war("damage") }
    told.squad_damage = war("damage") + math.max(0, damage - war("base_damage"))
    told.squad_exp = math.max(0, (command.stars or 0) - war("stars"))
    for _, good in ipairs({ "minerals", "uranium", "gold_ore" }) do
        told["opponent_" .. good .. "_left"] = command[good .. "_available"] or 0
    end
    return { action_params = told }
end

function rules.takeWarLoot(_, command)
    for _, good in ipairs({ "minerals", "uranium", "gold_ore" }) do giveReward(good, nil, command[good] or 0) end
end

function rules.roomOfWarUnits(_, command)
    local unit = record("units", command.unit_code)
    return { action_params = { room = unit and unit.HousingSpace * command.units_to_remove or 0 } }
end

-- A battle that wins a star may bring a crystal and a box. Chance follows from how many such battles the player has
-- fought: client and server must agree.
local boxOfWar = { id = "supply_box", percent = 50 }
local crystalsOfWar = { "entity_fr", "shadow_fr", "spirit_fr", "impulse_fr", percent = 25 }

local function rollOfWar(seed, most)
    return rnd(world.get("boxes", "stats", "war_battles") * 1000 + seed, 0, 1000000) % most
end

-- Which one it will be is known before the first star, so that it can fall from the building that brings it.
function rules.findCrystalOfWar(_, command)
    local found = { crystal_drop_chance = crystalsOfWar.percent }
    if rollOfWar(7919, 100) < crystalsOfWar.percent then
        found.crystal_type = crystalsOfWar[1 + rollOfWar(15485, #crystalsOfWar)]
        if (command.stars or 0) > 0 then giveReward("resource", found.crystal_type, 1) end
    end
    return { action_params = found }
end

function rules.findBoxOfWar(_, command)
    if (command.stars or 0) < 1 then return end
    world.add("boxes", "stats", "war_battles", 1)
    if rollOfWar(104729, 100) >= boxOfWar.percent then return end
    giveReward("box", boxOfWar.id, 1)
    return { action_params = { rewards = { box = { type = 26, code = boxOfWar.id, count = 1 } } } }
end

function zo.getSquadWarDropWithChances()
    return { items = { { type = 26, code = boxOfWar.id, count = 1, dropChance = boxOfWar.percent * 100 } } }
end
function zo.battleGetDropChanceCrystalsInPVP(answer) answer:SetDropChance(crystalsOfWar.percent, 0) end
