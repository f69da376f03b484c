-- The first name is free, and so is one that nobody has chosen; every other one costs spice.
local function renameCost()
    if world.get("user", "accounts", "has_name") == 0 then return 0 end
    return global_config.constants.rename_cost.value
end

function zo.getRenameProfileCost()
    return { count = renameCost(), type = "spice" }
end

function rules.changeName()
    local refusal = pay("spice", renameCost())
    world.set("user", "accounts", "has_name", 1)
    return refusal
end
