-- What the prompts of all screens ask for. A prompt reads its price from a dry run, also from one that is refused.

function rules.priceMissingResource(_, command)
    local rate, amount = record("spice_buys", command.resource), command.amount
    if not rate or math.type(amount) ~= "integer" or amount < 1 then return { code = "bad action" } end
    return { action_params = { spice_needed = (amount + rate.amount - 1) // rate.amount } }
end

function rules.buyMissingResource(_, command)
    local resource = command.resource
    if not command.spice_needed then return { code = "bad action" } end
    local full = command.amount > roomFor(resource) and {
        code = "storage or collector limit reached", res = resource,
        class_id_to_fix = storageOf[resource], action_to_fix = "upgrade"
    }
    world.add("user", "resources", resource, command.amount)
    return firstOf(full, pay("spice", command.spice_needed))
end

function rules.checkCenterLevel(_, command) return needsCenter({ CommandCenterLevel = command.lvl_to_check }) end
