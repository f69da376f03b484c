-- The drones of heroes, as their laboratory offers them. A drone that the player has no level of is locked.
local laboratoryClass = 11200

function zo.getHeroDronesModel()
    local laboratory = record("items", world.get("user", "upgrades", laboratoryClass)) or {}
    local models = {}
    for _, class in ipairs(laboratory.UpgradeClasses or {}) do
        local owned = world.get("user", "upgrades", class)
        local code = owned > 0 and owned or tonumber(class) + 1
        local drone = record("units_specials", code) or {}
        local isLast = not drone.UpgradeTo
        models[#models + 1] = { ClassId = tonumber(class), Code = code, State = owned > 0 and 0 or 2,
                                IsMaxLevel = isLast, CanUpgrade = owned > 0 and not isLast }
    end
    return { DroneWidgetModels = models }
end
