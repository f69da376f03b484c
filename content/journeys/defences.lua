-- situation: veteran
-- After an attack the player loads a tower, then all of them; he arms his traps, and charges the ship.
-- cannot bear attacks: it counts on the traps that one of them springs
wait_for_base()
be_attacked('{"side": 1, "units": 60}')
restart()
wait_for_object("UIFormLastAttacks")
tap("UIFormLastAttacks/#Ok")
settle()

local function find(class, key, is_wanted)
    local id = 0
    while pcall(function() id = object_of(class, id) end) do
        if is_wanted(world("map", id, key)) then return id end
    end
end
local function agree(name)
    settled_picture(name)
    tap("UIFormMessageBox/#Yes")
    settle()
end

local cannon, tower = object_of(10800), object_of(11400)
take_action(10800, "reload", cannon)
agree("reload")
expect("the cannon's shots", world("map", cannon, "attacks_left") > 839, true)
tell("cannon " .. world("map", cannon, "attacks_left"))
settled_picture("reloaded")
take_action(11400, "reload_all", tower)
agree("reload_all")
pass(2)
settle()
tell("tower " .. world("map", tower, "attacks_left"))

for _, class in ipairs({ 12100, 13100, 14100, 15100, 16100, 18100, 22000 }) do
    tell(class .. " sprung " .. tostring(find(class, "state", function(state) return state == 4 end) or "none"))
end
local function sprung(class) return find(class, "state", function(state) return state == 4 end) end
local trap = sprung(13100)
take_action(13100, "rearm", trap)
agree("rearm")
expect("the trap", world("map", trap, "state"), 2)
take_action(14100, "rearm_all", sprung(14100))
agree("rearm_all")
expect_soon("a sprung trap", function() return sprung(14100) or sprung(15100) or sprung(16100) end, nil)

-- Three towers need three goods, and he has none of them. He buys one after the other.
local empty = { object_of(10700), object_of(10800), object_of(11400) }
command("change_fortune", 0, { rich = 0 })
for _, id in ipairs(empty) do command("wear_out", 0, { building = id }) end
receive("spice 5000")
take_action(10700, "reload_all", empty[1])
for _, name in ipairs({ "reload_three", "buy_uranium", "buy_gold_ore", "buy_minerals" }) do agree(name) end
for _, id in ipairs(empty) do
    expect_soon("the shots of " .. id, function() return world("map", id, "attacks_left") > 0 end, true)
end

-- He has uranium for some charges of his ship, and not for all.
command("change_fortune", 0, { rich = 0 })
command("wear_out", 0, { building = object_of(90100) })
receive("uranium 25")
local energy = has("energy")
take_action(90100, "recharge")
agree("recharge")
expect("the uranium for one charge", has("uranium"), 15)
wait_until("one more charge", function() return has("energy") > energy end, 60)
wait_until_sent()
