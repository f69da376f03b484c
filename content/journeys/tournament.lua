-- situation: veteran
wait_for_map()

-- A commander lets his squad take part, reads what there is to win, and sees who has won before.
tap("UIFormRanksButton/#Button")
wait_until("squads compete", function() return text_of("TournamentSheet/List/#Name") ~= "" end, 10)
tap("SquadEventRegisterButton")
tap("UIFormMessageBox/#Yes")
wait_until("the squad takes part", function() return text_of("SquadEventRegistrationStatusLabel") == "Taking part" end, 10)
tap("AllRewards")
wait_for_object("UIFormTournamentFAQ")
tap("UIFormTournamentFAQ/#Medals")
tap("UIFormTournamentFAQ/#Rules")
tap("UIFormTournamentFAQ/#Close")
tap("HallOfFame")
wait_for_object("UIFormHallOfFame")
tap("UIFormHallOfFame/#Close")
