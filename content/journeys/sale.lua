-- situation: sale
-- While a sale runs, the shop has larger packs in place of the usual ones, and goods as ever.
wait_for_base()
picture("hud")
tap("UIFormShopButton/Button")
settled_picture("categories")
tap("UIFormShop/#Supply")
settled_picture("supplies")
for _, section in ipairs({ "deduva", "minerals" }) do
    scroll_to("UIFormShop/#" .. section .. "/#Button")
    settled_picture("sale_" .. section)
end
