-- The squads' tournament, as a commander enters it.

function register_squad() -- The ranking stays open.
    tap("UIFormRanksButton/#Button")
    wait_until("squads compete", function() return text_of("TournamentSheet/List/#Name") ~= "" end, 10)
    tap("SquadEventRegisterButton")
    tap("UIFormMessageBox/#Yes")
    wait_until("the squad takes part", function()
        return text_of("SquadEventRegistrationStatusLabel") == "Taking part"
    end, 10)
end

-- His squad takes part, and the battles have begun.
function enter_tournament()
    register_squad()
    tap("UIFormTop/#Close")
    for _ = 1, 3 do -- A player who does nothing for long must start again.
        pass(220)
        tap("UIFormRanksButton/#Button")
        tap("UIFormTop/#Close")
    end
end
