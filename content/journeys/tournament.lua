-- situation: veteran
wait_for_map()

-- A message leads to the registration, and an arrow shows where it is.
command("invoke_tool_method_no_prms", 0, {method = "OpenSquadTournamentUI"})
wait_until("the arrow", function() return sees("UIFormCursorMarker") end, 10)
tap("UIFormTop/#Close")
wait_until("it has gone with the window", function() return not sees("UIFormCursorMarker") end, 10)

-- A commander lets his squad take part, reads what there is to win, and sees who has won before. The ranking calls him
-- until somebody has registered it.
local function is_called() return sees("UIFormRanksButton/#Mark") end
expect_soon("whether the ranking calls him", is_called, true)
tap("UIFormRanksButton/#Button")
wait_until("squads compete", function() return text_of("TournamentSheet/List/#Name") ~= "" end, 10)
tap("SquadEventRegisterButton")
tap("UIFormMessageBox/#Yes")
wait_until("the squad takes part", function()
    return text_of("SquadEventRegistrationStatusLabel") == "Taking part"
end, 10)
tap("AllRewards")
wait_for_object("UIFormTournamentFAQ")
tap("UIFormTournamentFAQ/#Medals")
tap("UIFormTournamentFAQ/#Rules")
tap("UIFormTournamentFAQ/#Close")
tap("HallOfFame")
wait_for_object("UIFormHallOfFame")
settled_picture("hall_of_fame")
tap("UIFormHallOfFame/#Close")
tap("UIFormTop/#Close")
wait_until_closed("UIFormTop")
expect_soon("whether it still calls him", is_called, false)

-- The cup of the squad's best place stands beyond the bridge, and leads there too.
look_at_cell(-30, -4)
rest(1)
local cup = place_of_cell(-35, -4)
tap_spot(cup.x, cup.y + 20)
wait_for_object("UIFormHallOfFame")
tap("UIFormHallOfFame/#Squad")
wait_until("it has its medals", function() return #text_of("tournamentScoreCounter") > 3 end, 10)
