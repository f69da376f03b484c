-- situation: customer
-- An offer starts with the day, and the player looks at it. Nothing is sold, so his tap changes nothing.
wait_for_map()
pass(4)
expect("the offer runs", world("first_offer", "common", "to") > now(), true)
tap("UIFormOffers/#Close") -- It opens by itself.
pass(1)
picture("button")
tap("UIFormResources/#Offer")
rest(1)
picture("offer")
local spice = world("user", "resources", "spice")
tap("UIFormOffers/#Buy")
pass(1)
expect("spice", world("user", "resources", "spice"), spice)
tap("UIFormOffers/#Close")
wait_until_sent()
