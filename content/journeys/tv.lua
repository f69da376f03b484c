-- situation: settled
wait_for_map()

local function open_tv()
    tap("UIFormRanksButton/#Button")
    tap("OrvantaTVButton")
end

-- A swipe over the list leads to the next level, and one back to the player's own.
open_tv()
wait_for_object("OrvantaTVWidget/#Level")
local own = text_of("OrvantaTVWidget/#Level")
local function is_own_level() return text_of("OrvantaTVWidget/#Level") == own end
for _ = 1, 3 do -- The list begins anew with each answer of the server.
    drag(950, 250, 250, 250)
    local is_late = deadline(3)
    while is_own_level() and not is_late() do coroutine.yield() end
    if not is_own_level() then break end
end
expect("whether the next level is shown", is_own_level(), false)
settle(60) -- until the list has come to rest
drag(250, 250, 950, 250)
wait_until("the player's level is back", is_own_level, 20)
go_back()

-- A battle of players as strong as this one, which the checker has fought meanwhile.
-- It fights in our time, and the list shows what there was when it was asked for.
local function are_there_battles() return text_of("OrvantaTVWidget/#Player") ~= "" end
for _ = 1, 10 do
    open_tv()
    for _ = 1, 16 do
        if not are_there_battles() then rest(0.5) end
    end
    if are_there_battles() then break end
    go_back()
end
expect("there are battles", are_there_battles(), true)

tap_on("OrvantaTVWidget/#One/#Player", "OrvantaTVWidget/#One/#Name")
tap("UIFormTop/ButtonsMenu/=Profile")
wait_for_object("UIFormUserProfile")
go_back() -- to the battles
tap("OrvantaTVWidget/#Watch")
wait_for_object("UIFormPlayingReplay")
