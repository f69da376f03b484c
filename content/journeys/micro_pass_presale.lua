-- situation: presale
-- A micro pass is sold before it begins. The window shows itself; what a payment brings arrives, with a bonus later.
local form = "UIFormMicroPass/"
wait_for_map()
wait_for_object(form .. "#Offer2/#Buy")
rest(0.5)
picture("presale")
tap(form .. "#Offer1/#Buy")
rest(0.5)
picture("not_sold")
local spice = world("user", "resources", "spice")
command("deliver_presale_offer", 0, { microPassCode = 2, offer = 1 })
expect("the spice", world("user", "resources", "spice"), spice + 150)
wait_until("the offer is bought", function() return not sees(form .. "#Offer1/#Buy") end)
rest(0.5)
picture("bought")
tap(form .. "#Close")
wait_until_sent()
