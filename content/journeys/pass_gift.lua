-- situation: season
wait_for_map()

-- A token can be given to another player, once.
tap("UIFormRanksButton/#Button")
tap("TopPlayersButton")
wait_until("there are players", function() return text_of("TopPlayersSheet/#Name") == "Aradan" end, 5)
tap("TopPlayersSheet/#Name")
pass(1)
tap("SelectedItemWidgetMenu/=Profile")
wait_for_object("DonateTokenButton")
tap("DonateTokenButton")
tap("UIFormMessageBox/#Yes")
wait_until("the token is given", function() return text_of("YouHaveTokensLabel") == "Your tokens: 0" end, 5)
pass(3)
expect("the server agrees", text_of("YouHaveTokensLabel"), "Your tokens: 0")
