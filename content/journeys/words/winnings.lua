-- What a window shows as won, compared with what the player owns after a new start in that very moment.

-- Where his world keeps what can be won
local places = { "user/resources", "user/rest_points", "boxes/inventory", "pass_tokens/tokens", "cards", "containers",
                 "inventory_general" }

local function belongings()
    local owned = {}
    for _, place in ipairs(places) do
        local section, object = place:match("^([^/]+)/?(.*)$")
        for name in (object ~= "" and object or keys_of_world(section, "")):gmatch("%S+") do
            for key in keys_of_world(section, name):gmatch("%S+") do
                owned[section .. "/" .. name .. "/" .. key] = world(section, name, key)
            end
        end
    end
    return owned
end

local function gains_since(before)
    local gains = {}
    for place, count in pairs(belongings()) do
        if count > (before[place] or 0) then gains[place] = count - (before[place] or 0) end
    end
    return gains
end

-- He takes what he has won, and at that moment all goes wrong: a command is refused, the line loses the answer, and the game
-- begins anew.
local times = 0
function expect_to_keep(what, take)
    times = times + 1
    wait_until_sent()
    local before, gains = belongings(), nil
    announce("Error, code: action_failed")
    tell_and_wait("/practice/refuse", "save_val_to_model")
    faults('{"Lost": 1}')
    command("save_val_to_model", 0, { obj = "journey", name = "luck", val = 0, quest_id = times })
    take()
    wait_until(what, function()
        gains = gains_since(before)
        return next(gains)
    end, 60)
    local owned = belongings()
    restart()
    wait_for_base()
    tell_and_wait("/practice/refuse", "")
    local now = belongings()
    for place in pairs(gains) do expect(what .. ": " .. place .. " after a new start", now[place], owned[place]) end
end
