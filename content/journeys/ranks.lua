-- situation: settled
wait_for_map()

-- Who is best, where the player stands, and what can be done with the others.
tap("UIFormRanksButton/#Button")
tap("TopSquadsButton")
wait_until("there are squads", function() return text_of("TopSquadsSheet/#Name") == "Night Harbor" end, 5)
tap("TopPlayersButton")
wait_until("there are players", function() return text_of("TopPlayersSheet/#Name") == "Aradan" end, 5)
tap("FindButton")
wait_until("the player's row is there", function() return text_of("TopPlayersSheet/#Name"):find("^Pilot") end, 5)
tap("UIFormTop/#Close")
