-- situation: settled
wait_for_map()

local function open_tv()
    tap("UIFormRanksButton/#Button")
    tap("OrvantaTVButton")
end

-- A swipe over the list leads to higher levels, and one back to lower ones.
open_tv()
wait_for_object("OrvantaTVWidget/#Level")
local function level() return number_in("OrvantaTVWidget/#Level") end
local function swipe(from, to, has_come)
    local before = level()
    for _ = 1, 5 do -- The list begins anew with each answer of the server.
        drag(from, 250, to, 250)
        wait_for_object("OrvantaTVWidget/#Level")
        settle(60) -- until the list has come to rest
        if has_come(level(), before) then return end
    end
    error("a swipe leads from level " .. before .. " to level " .. level(), 0)
end
swipe(950, 250, function(now, before) return now > before end)
swipe(250, 950, function(now, before) return now < before end)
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
