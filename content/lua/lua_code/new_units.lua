-- Units that came into the game after the player had begun, and followers who have stayed behind. Drones are taken one
-- by one.

local function newUnits()
    local found = {}
    for code, unit in pairs(global_config.units) do
        local known = world.get("user", "upgrades", unit.class_id)
        if unit.level == 1 and known == 0 and not is(unit, "hero_drone") then found[unit.class_id] = code end
        for follower, wanted in pairs(code == known and followersOf(unit) or {}) do
            if world.get("user", "upgrades", follower) ~= wanted then found[follower] = wanted end
        end
    end
    return found
end

function zo.shouldAddUnitsToUpgradeSection()
    return { Result = next(newUnits()) ~= nil }
end

function rules.addNewUnits()
    for class, code in pairs(newUnits()) do model_set("user", "upgrades", tostring(class), code) end
end
