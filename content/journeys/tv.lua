-- situation: settled
wait_for_map()

-- A battle of players as strong as this one, which the checker has fought meanwhile.
-- It fights in our time, and the list shows what there was when it was asked for.
local function are_there_battles() return text_of("OrvantaTVWidget/#Player") ~= "" end
for _ = 1, 10 do
    tap("UIFormRanksButton/#Button")
    tap("OrvantaTVButton")
    for _ = 1, 16 do
        if not are_there_battles() then rest(0.5) end
    end
    if are_there_battles() then break end
    go_back()
end
expect("there are battles", are_there_battles(), true)
tap("OrvantaTVWidget/#Watch")
wait_for_object("UIFormPlayingReplay")
