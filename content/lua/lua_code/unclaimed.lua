-- What a player has earned in a season or an event, and has not taken by its end. The world keeps it under its type and
-- code, and the server sends it by letter.

function keepUnclaimed(kind, code, count)
    kind, code, count = exchangeSpareFragments(nameOfReward(kind), code, count)
    world.add("unclaimed", "rewards", kind .. ":" .. (code or ""), count)
end

function rules.takeUnclaimed(_, command)
    local kept = world.get("unclaimed", "rewards", command.thing)
    local count = math.min(command.count or kept, kept)
    if count < 1 then return { code = "bad action" } end
    world.add("unclaimed", "rewards", command.thing, -count)
    local kind, code = command.thing:match("^(.-):(.*)$")
    return giveReward(kind, code, count)
end
