-- situation: settled
-- The player turns the wheel of fortune: for free, then for deduvas. The prizes come back for deduvas too.
local function see(name) rest(0.5) picture(name) end
local form = "UIFormRoulette/"
wait_for_map()
wait_for_object("UIFormRouletteButtons/#Roulette")
see("home")
tap("UIFormRouletteButtons/#Roulette")
wait_for_object(form .. "#Spin")
rest(0.5)
see("wheel")

local function spins() return world("roulette|1", "stats", "spins") end

-- A box that was won opens by itself, and waits for the player.
local function wait_for_button()
    wait_until("the prize is taken", function()
        if hindrance("UIFormUniversalBox/#Loot") == "" then tap("UIFormUniversalBox/#Loot") end
        return sees(form .. "#Spin") and not sees("UIFormUniversalBox")
    end)
    rest(0.3)
end

tap(form .. "#Spin")
rest(1)
see("turning")
wait_until("the wheel has stopped", function() return spins() == 1 end)
see("claimed")
wait_for_button()
tap(form .. "#AdsSpin")
wait_frames(10)
end_video(true)
wait_until("a video paid for the second spin", function() return spins() == 2 end)
for number = 3, 4 do
    wait_for_button()
    tap(form .. "#Spin")
    wait_until("it turned again", function() return spins() == number end)
end
wait_for_button()
see("four")
local before = world("user", "resources", "spice")
tap(form .. "#Reset")
tap_twice("UIFormMessageBox/#Yes")
wait_until("the prizes are back", function() return spins() == 0 end)
see("reset")
expect("deduvas for new prizes", before - world("user", "resources", "spice"), 30)
-- Who leaves while the wheel turns has spun all the same.
set_speed(1)
tap(form .. "#Spin")
wait_frames(10)
see("turning_again")
expect("spins while it turns", spins(), 0)
go_back()
wait_until("the window is closed", function() return not sees("UIFormRoulette") end)
expect_soon("spins", spins, 1)
see("left")
wait_until_sent()
