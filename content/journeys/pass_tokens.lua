-- situation: settled
-- The player buys a token in the shop, and activates the golden line of the pass with it.
local function see(name) rest(0.5) picture(name) end
local form = "UIFormShop/"
wait_for_map()
tap("UIFormShopButton/Button")
wait_for_object(form .. "#Supply")
tap(form .. "#Supply")
wait_for_object(form .. "#BuyLimited")
see("cell")
tap(form .. "#BuyLimited")
wait_until("the token is bought", function() return world("pass_tokens", "tokens", "count") == 1 end)
wait_for_object("UIFormGotPassTokenGift")
see("thanks")
tap("UIFormGotPassTokenGift/#ButtonOk")
wait_for_object("UIFormOrvantaPort/#GoldenActivateButton")
rest(0.5)
tap("UIFormOrvantaPort/#GoldenActivateButton")
wait_for_object("UIFormOrvantaPassActivate")
tap("UIFormOrvantaPassActivate/#Activate")
wait_until("the golden line is active", function() return world("pass", "season", "golden") == 1 end)
see("active")
wait_until_sent()
