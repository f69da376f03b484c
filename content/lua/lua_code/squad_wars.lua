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
    for good, percent in pairs(global_config.SquadWar.Rewards.Battle.Loot) do
        told[good .. "_earned"] = (command[good .. "_earned"] or 0) * percent // 100
        told["opponent_" .. good .. "_left"] = (command[good .. "_available"] or 0) * percent // 100
    end
    return { action_params = told }
end

function rules.takeWarLoot(_, command)
    for _, good in ipairs({ "minerals", "uranium", "gold_ore" }) do
        world.add("user", "resources", good, math.min(command[good] or 0, roomFor(good)))
    end
end

function rules.roomOfWarUnits(_, command)
    local unit = record("units", command.unit_code)
    return { action_params = { room = unit and unit.HousingSpace * command.units_to_remove or 0 } }
end

-- What else a battle might bring. It brings neither boxes nor crystals yet.
function zo.getSquadWarDropWithChances() return { items = {} } end
function zo.battleGetDropChanceCrystalsInPVP(answer) answer:SetDropChance(0, 0) end
