-- What a player has earned in a season or an event, and has not taken by its end. The world keeps it under its type and
-- code, and the server sends it by letter.

function keepUnclaimed(kind, code, count)
    world.add("unclaimed", "rewards", nameOfReward(kind) .. ":" .. (code or ""), count)
end

function rules.takeUnclaimed(_, command)
    local count = world.get("unclaimed", "rewards", command.thing)
    if count < 1 then return { code = "bad action" } end
    world.set("unclaimed", "rewards", command.thing, 0)
    local kind, code = command.thing:match("^(.-):(.*)$")
    return giveReward(kind, code, count)
end
