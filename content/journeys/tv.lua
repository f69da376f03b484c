-- situation: settled
wait_for_map()

-- A battle of players as strong as this one, which the checker has fought meanwhile.
tap("UIFormRanksButton/#Button")
tap("OrvantaTVButton")
set_frame_rate(5)
wait_until("there are battles", function() return text_of("OrvantaTVWidget/#Player") ~= "" end, 90)
tap("OrvantaTVWidget/#Watch")
wait_for_object("UIFormPlayingReplay")
