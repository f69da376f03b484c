-- What life in a squad changes in the player's own world. Who is in which squad stands with the server.

local squadPrice, waitForMessage, waitForFragments = 1000, 300, 28800

function rules.payForSquad(_, command)
    return firstOf(world.get("user", "squad", "built") < 1 and { code = "bad action" }, pay("minerals", squadPrice))
end

function rules.joinSquad()
    if world.get("user", "squad", "built") < 1 then return { code = "bad action" } end
end

-- Who leads a squad may write to all once in a while, and to each member.
function rules.messageToSquad(_, command)
    local to = command.name or ""
    local place, key = "stats", "next_squad_msg_at"
    if to ~= "" then place, key = "messages", to end
    if world.get("user", place, key) > command.at then return { code = "bad action" } end
    world.set("user", place, key, command.at + waitForMessage)
end

-- A unit leaves the army, and earns its giver experience.
function rules.giveUnit(_, command)
    local unit = record("units", command.unit_code)
    if not unit or world.get("army", unit.code, "count") < 1 then return { code = "bad action" } end
    world.add("army", unit.code, "count", -1)
    world.add("user", "units", "count", -unit.HousingSpace)
    world.add("user", "stats", "exp", unit.HousingSpace)
    return { action_params = { unit_class = unit.class_id } }
end

function rules.askForFragments(_, command)
    if world.get("user", "squad", "card_request_at") > command.at then return { code = "you have active request" } end
    world.set("user", "squad", "card_request_at", command.at + waitForFragments)
end

function rules.giveFragment(_, command)
    local fragment = record("fragments", command.unit_code)
    if not fragment or world.get("cards", fragment.card_class_id, fragment.fragment_num) < 1 then
        return { code = "bad action" }
    end
    world.add("cards", fragment.card_class_id, fragment.fragment_num, -1)
end
