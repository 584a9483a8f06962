/*
 * Fills the card of the chosen item. ChangeVisualItem gives the item to the large cell, lets
 * AssingImgPreConfig try a decal or paint scheme on the live vehicle, and then writes the texts
 * and the datasheet. The datasheet compares two simulated states, one with what the item needs and
 * one with the item as well, and ShowLine turns each pair into text and bars. All of this reads
 * s_UpgradeParams through Shown, so the settings must be set, and GiveBackPreview has to run
 * before they are cleared.
 */
using Ironvale.Combat.Rendering;
using Ironvale.Engine.UI;
using Ironvale.Profile;
using Ironvale.Profile.Catalogue;

namespace Ironvale.Garage.Upgrades;

// The card of the chosen item: its picture, its text, and the values that it would bring.
public sealed partial class UILayoutGridUpgrade
{
    /// <summary>
    /// Converts metres per second: 10 m/s is 36 km/h.
    /// </summary>
    private const float k_kilometresPerHour = 3.6f;

    // The part of the vehicle's live picture that is shown, in shares of the picture's width and height.
    private static readonly Rect s_middle = new(0.06f, 0.04f, 0.88f, 0.96f);

    public Label m_txtDesc { get; set; } = null!;

    /// <summary>The object with the lines of values.</summary>
    public SceneObject m_Datasheet { get; set; } = null!;

    /// <summary>The lines of values; at least five.</summary>
    public UIStatLine[] m_txtLines { get; set; } = [];

    /// <summary>
    /// The colour of a value whose add-on is above zero. For a vehicle the add-on is read after the
    /// simulation, so upgrades that the player already owns count too, and the colour alone doesn't
    /// mean a gain.
    /// </summary>
    public Color m_ColorUpgrade { get; set; } = Theme.Good;

    public Color m_ColorUnUpgrade { get; set; } = Theme.Text;

    public void EnableLines(int count)
    {
        for (var i = 0; i < m_txtLines.Length; i++)
            m_txtLines[i].Object.Active = i < count;
    }

    private void ChangeVisualItem()
    {
        if (m_CurrentSelectedItem?.item is not { } item || s_UpgradeParams is null)
            return;
        var isLook = item.family is itemFamily.Decal or itemFamily.Skin;
        if (isLook)
        {
            // The large picture keeps showing the vehicle instead of the item's own picture. AssingImgPreConfig then puts the
            // decal or paint scheme on the vehicle.
            var picture = m_UISelectedItem.img.Sprite;
            m_UISelectedItem.AssingItem(item, m_NoGrayscaleMaterial);
            m_UISelectedItem.img.Sprite = picture;
        }
        else
        {
            m_UISelectedItem.AssingItem(item, m_NoGrayscaleMaterial);
        }
        // The previous item may have left its vehicle connected to dragging. This must come before
        // AssingImgPreConfig, which connects a vehicle again if the new item shows one.
        m_UISelectedItem.Object.GetInAncestors<UIPreviewDrag>()?.Rotator = null;
        m_UISelectedItem.isLock = m_CurrentSelectedItem.isLock;
        AssingImgPreConfig(m_UISelectedItem, isLarge: true);
        ShowTextDetails(m_UISelectedItem);
    }

    /// <summary>
    /// Fill calls this for the small cells and ChangeVisualItem for the large one, both after
    /// AssingItem, because the cell must already have its item.
    /// </summary>
    private void AssingImgPreConfig(UICelUpgInventory cell, bool isLarge)
    {
        var item = cell.item!;
        if (item.itemName == GameConsts.k_selectTank && Shown.previewTanks is { } own)
            ShowVehicle(cell, own);
        // The order of these tests matters: getTankPreview can create a live picture, so it is
        // reached only for a decal or paint scheme in the large cell.
        if (!isLarge || item is not (DecalItem or SkinItem) || getTankPreview() is not { } preview)
            return;
        var look = preview.tankRotatorPreview.render?.Object.Get<ApplyDecal>();
        if (item is DecalItem)
            look?.applyDecal($"{item.itemName};{Player.SelectedDecal(Shown.tankId, pPatentDecal: true)}");
        else
            look?.applySkinComo(item.itemName);
        // A picture that the grid creates itself receives the large cell's image in
        // AddTankPreview, so only the shared one is put into the cell here.
        if (Shown.previewTanks is not null)
            ShowVehicle(cell, preview);
    }

    private static void ShowVehicle(UICelUpgInventory cell, PreviewTanks preview)
    {
        // Without a texture the cell keeps its present picture. Otherwise s_middle cuts 6% off the
        // left and right and 4% off one edge of the height.
        if (preview.renderTextureConsumer.Image?.Texture is { } picture)
            cell.img.Sprite = new Sprite(picture, s_middle);
        cell.Object.GetInAncestors<UIPreviewDrag>()?.Rotator = preview.tankRotatorPreview;
    }

    /// <summary>The live picture that the garage shares with the grid, or one that the grid creates itself.</summary>
    private PreviewTanks getTankPreview() =>
        Shown.previewTanks ?? PreviewTanks.GetPreviewTanks(k_KeyPreview, "") ?? PreviewTanks.AddTankPreview(
            k_KeyPreview, "", TankLibrary.GetTankDataForId(Shown.tankId), m_previewTemplate, m_UISelectedItem.img,
            fitsCamera: true, null, null, 100);

    /// <summary>
    /// Restores the look of the vehicle in the live picture that the garage shares with the grid, and removes a picture that the
    /// grid has created itself.
    /// </summary>
    private void GiveBackPreview()
    {
        // OnDisabled calls this while the settings are still set; without them the vehicle would
        // keep the look that was tried on. Other families change no look, so nothing is restored
        // for them.
        if (PlayerDataManager.Instance is { } player
            && s_UpgradeParams is { previewTanks: { } shared, Family.FamilyType: var kind } shown
                && kind is itemFamily.Decal or itemFamily.Skin && shared.tankRotatorPreview.IsAlive()
                && shared.tankRotatorPreview.render?.Object.Get<ApplyDecal>() is { } look)
        {
            look.applyDecal(player.SelectedDecal(shown.tankId, pPatentDecal: true));
            look.applySkinComo(player.SelectedSkin(shown.tankId));
        }
        PreviewTanks.DestroyTankPreview(k_KeyPreview);
    }

    private void ShowTextDetails(UICelUpgInventory cell)
    {
        var item = cell.item!;
        var text = ItemUpgradeBase.TextOf(item);
        m_txtName.Text = text[0];
        m_txtDesc.Object.Active = item.showDesc && text.Length > 1;
        // The first letter follows the rules of the player's language; in Turkish, for example,
        // "i" becomes "İ".
        m_txtDesc.Text = text.Length > 1 ? $"{char.ToUpper(text[1][0], Strings.cultureInfo)}{text[1][1..]}" : "";
        if (item is ConsumableItem)
            m_txtDesc.Text += $".\n{Strings.GetValue("UpgradePanel.tx_boosterTime")}";
        m_Datasheet.Active = item.showMyDatasheet || item.showTankDatasheet;
        ShowDatasheet(item);
    }

    /// <summary>
    /// The vehicle is tested first, so an item with both flags shows the vehicle's values.
    /// </summary>
    private void ShowDatasheet(IItemUpgrade item)
    {
        if (item is NonConsumableItem { showTankDatasheet: true } ofVehicle)
            ShowTankDatasheetVehicle(ofVehicle);
        else if (item is NonConsumableItem { showMyDatasheet: true } equipment)
            ShowTankDatasheetOthers(equipment);
        else if (item is ConsumableItem { showMyDatasheet: true } booster)
            ShowTankDatasheetOthers(booster);
    }

    /// <summary>Adds an upgrade, and the upgrades that it needs, to a vehicle, except for those that the player owns.</summary>
    private static UnlockTank SimulateAddOnRecursive(UnlockTank vehicle, NonConsumableItem item) =>
        SimulateNeeded(IsOwned(item) ? vehicle : item.ApplyAddOn(vehicle, pSimulate: true), item);

    /// <summary>
    /// Adds only the upgrades that an item needs, so that the item's own effect can be shown as the difference.
    /// </summary>
    private static UnlockTank SimulateNeeded(UnlockTank vehicle, NonConsumableItem item)
    {
        // If C needs B and B needs A, and none is owned, C yields the vehicle with B and A but
        // without C. An owned upgrade isn't applied again, but its own needs are still followed.
        foreach (var needed in item.preReq ?? [])
            vehicle = SimulateAddOnRecursive(vehicle, (NonConsumableItem)needed);
        return vehicle;
    }

    private void ShowTankDatasheetVehicle(NonConsumableItem item)
    {
        var definition = TankLibrary.GetTankDataForId(Shown.tankId);
        var owned = Player.GetUnlockedTank(Shown.tankId);
        // Without a vehicle id nothing is simulated, so both states are equal and no gain appears.
        var bought = owned.tankID.Length == 0 ? owned : SimulateAddOnRecursive(owned, item);
        // If the speed is 10 m/s, a needed upgrade adds 1 and the item 2, this state has 11 and
        // the other 13. The line then shows +7.2 km/h, the item's own share.
        var now = VehicleFacts.Of(definition, owned.tankID.Length == 0 ? owned : SimulateNeeded(owned, item));
        var then = VehicleFacts.Of(definition, bought);
        var best = VehicleFacts.Best;
        EnableLines(5);
        ShowLine(
            0,
            new("UpgradePanel.tx_damage", Icons.Explosion, "{0:N1}", then.Damage, bought.addOnExplosion),
            now.Damage,
            best.Damage);
        // ShowLine subtracts and divides these numbers, so all three must be in km/h.
        ShowLine(
            1, new("UpgradePanel.tx_speed", Icons.Gauge, "{0:N0} km/h", then.Speed * k_kilometresPerHour, bought.addOnSpeed),
            now.Speed * k_kilometresPerHour, best.Speed * k_kilometresPerHour);
        ShowLine(2, new("UpgradePanel.tx_amor", Icons.Shield, "{0:N1}", then.Armor, bought.addOnArmor), now.Armor, best.Armor);
        ShowLine(
            3,
            new("UpgradePanel.tx_fire", Icons.Gears, "{0:N2}/s", then.FireRate, bought.addOnFiresPerSecond),
            now.FireRate,
            best.FireRate);
        ShowLine(
            4,
            new("UpgradePanel.tx_distance", Icons.Bullseye, "{0:N0} m", then.Reach, bought.addOnFireLaucher),
            now.Reach,
            best.Reach);
    }

    private void ShowTankDatasheetOthers(NonConsumableItem item)
    {
        if (ItemUpgradeBase.GetFirstSelectItem(item) is not NonConsumableItem root)
            return;
        var now = root.With(Shown.MyItems);
        // The root counts as owned, so that it isn't applied on top of itself.
        IItemUpgrade[] owned = [.. Shown.MyItems, root];
        foreach (var needed in item.preReq ?? [])
            NonConsumableItem.SimulateAddOnRecursive(now, (NonConsumableItem)needed, owned);
        // The loop above changes "now" in place. The copy must be taken after it and before the
        // item is applied, or the two states would not differ by the item alone.
        var then = (NonConsumableItem)now.Clone()!;
        if (FamilyUpgradeBase.getItemInList(item, owned) is null)
            NonConsumableItem.ApplyAddOn(then, item);
        var before = ItemFact.Of(now);
        var after = ItemFact.Of(then);
        var best = ItemFact.BestOf(Shown.Family);
        EnableLines(after.Count);
        // Both lists are matched by index, so ItemFact.Of must return the same values in the same
        // order for both states.
        for (var i = 0; i < after.Count; i++)
            ShowLine(i, after[i], before[i].Value, best.GetValueOrDefault(after[i].Key));
    }

    /// <summary>
    /// A booster has only a duration and nothing to compare, so the bar is full, and Show clears
    /// any gain left by an earlier item.
    /// </summary>
    private void ShowTankDatasheetOthers(ConsumableItem booster)
    {
        EnableLines(1);
        m_txtLines[0].m_icon.Text = Icons.Clock;
        m_txtLines[0].m_name.Phrase = Phrase.Of("UpgradePanel.tx_timeLife");
        m_txtLines[0].Show(booster.GetTimeLife().ToString2(), m_ColorUnUpgrade, 1);
    }

    /// <summary>
    /// With 40 now, 42.5 after and a best of 50, the bars stand at 0.8 and 0.85 and the gain reads
    /// "+2.5". A value with two decimals gets a gain with two decimals. A loss, or a gain up to
    /// 0.005, leaves the gain text empty.
    /// </summary>
    private void ShowLine(int index, ItemFact fact, float now, float best)
    {
        var line = m_txtLines[index];
        line.m_icon.Text = fact.Icon;
        line.m_name.Phrase = Phrase.Of(fact.Key);
        var gain = fact.Value - now;
        line.Show(
            Phrase.Format(fact.Format, fact.Value), fact.AddOn > 0 ? m_ColorUpgrade : m_ColorUnUpgrade, now / best,
            fact.Value / best, gain > 0.005f ? Phrase.Format(fact.Format.Contains("N2") ? "+{0:N2}" : "+{0:0.#}", gain) : "");
    }
}
