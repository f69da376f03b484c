-- What an attack needs before it begins.

local function centerLevel()
    return record("items", world.get("user", "upgrades", 40100)).level
end

-- Missions and revenge are free.
function rules.priceScan(_, command)
    local isFree = command.mission or command.revenge
    return { action_params = { scan_cost = isFree and 0 or 5 * centerLevel() * centerLevel() } }
end
