-- Units that came into the game after the player had begun. Drones are taken one by one.

local function newUnits()
    local found = {}
    for code, unit in pairs(global_config.units) do
        local isKnown = model_get("user", "upgrades", tostring(unit.class_id)) ~= 0
        if unit.level == 1 and not isKnown and not is(unit, "hero_drone") then found[unit.class_id] = code end
    end
    return found
end

function zo.shouldAddUnitsToUpgradeSection()
    return { Result = next(newUnits()) ~= nil }
end

function rules.addNewUnits()
    for class, code in pairs(newUnits()) do model_set("user", "upgrades", tostring(class), code) end
end
