-- situation: season
-- What offers a golden prize also activates the line. The player has two tokens and taps twice: the second one stays his.
leave_open("OrvantaPassNewLevel")
leave_open("UIFormPassSeasonStarted")
wait_for_map()
tap("UIFormPassSeasonStarted/#ParticipateButton")
tap("UIFormOrvantaPort/#Close")
receive("spice 500")
command("buy_resource", 0, { item_code = 1111701 })
tap("UIFormGotPassTokenGift/#ButtonOk") -- This leads back to the pass.
tap("UIFormOrvantaPort/#ItemButton")
tap_twice("UIFormBuyGoldPass/#GoldActivateWithTokenButton")
wait_until("the golden line is active", function() return world("pass", "season", "golden") == 1 end)
wait_until_closed("UIFormBuyGoldPass")
expect("the token that is left", world("pass_tokens", "tokens", "count"), 1)
expect("the next line", world("pass", "season", "diamond"), 0)
wait_until_sent()
