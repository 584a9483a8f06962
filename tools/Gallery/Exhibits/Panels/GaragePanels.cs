/*
 * Shows the garage and the questions asked in it, for a player with money, vehicles, equipment,
 * decals, skins and boosters. Equip fills the profile, and OpenGarage does that and then changes
 * to the garage panel. Exhibits that need a special state, such as worn vehicles or filled slots,
 * mostly set it before the panel opens. Those that show a click or a box schedule it a fraction of
 * a second later with KvQueueRunner, so that the garage is there first.
 */
using Ironvale.Combat.Control;
using Ironvale.Engine.Input;
using Ironvale.Engine.UI;
using Ironvale.Foundation;
using Ironvale.Garage;
using Ironvale.Profile;
using Ironvale.Profile.Catalogue;
using Ironvale.UI.Framework;

namespace Ironvale.Gallery.Exhibits.Panels;

/// <summary>The garage of a player who has played for a while.</summary>
public abstract class GaragePanels : PanelExhibit
{
    public override float SecondsBeforePicture => 4;

    /// <summary>
    /// Looked up anew at each use, so it works only once the window manager and its garage panel
    /// exist.
    /// </summary>
    protected static UIUpgradePanel Garage => WindowsManager.Instance!.m_UpgradePanel!.Object.Require<UIUpgradePanel>();

    /// <summary>
    /// Fills gaps only: what the player has already is left alone, so a second call adds no second
    /// copy. Nothing is saved by these calls, as they pass pAutoSave as false.
    /// </summary>
    protected static void Equip(PlayerDataManager player)
    {
        // Tops the purse up to 5260 and never takes from it: a player with 5000 gets 260, one with
        // 6000 gets 0.
        player.AddCurrency(Math.Max(0, 5260 - player.Currency), "Gallery", Guid.NewGuid().ToString(), pAutoSave: false);
        foreach (var vehicle in (string[])["armorcar", "rhino"])
        {
            // A negative index means that the library does not know the vehicle, which is then
            // passed over.
            if (!player.IsTankUnlocked(vehicle) && TankLibrary.GetTankIndexForId(vehicle) >= 0)
                player.SetTankUnlocked(vehicle, pUnlock: true, "Gallery", "", pRestore: true, pAutoSave: false);
        }
        // Handed on by reference below, so one array variable serves the whole loop and
        // AddNonConsumableItems can replace it.
        IItemUpgrade[] mine = [.. player.GetMyNonConsumableItems()];
        // Take comes before the check for ownership. The first four items that are enabled and
        // selectable are considered, and if two are owned, only the other two are added.
        foreach (var item in UpgradeLibrary.nonConsumableList.familyList
            .SelectMany(static family => family.m_itemList)
            .Where(static item => item.Enabled && item.isSelect)
            .Take(4))
        {
            if (!player.HaveNonConsumableItem(item.itemName))
                player.AddNonConsumableItems("", item, ref mine, "Gallery", pAutoSave: false);
        }
        // Here too the limit comes first: of the first six decals the missing ones are added, not
        // six new ones. Skins and boosters follow the same pattern.
        foreach (var decal in UpgradeLibrary.DecalList.familyList[0].m_itemList.Take(6).Where(decal => !player
            .HaveDecalItem(decal.itemName)))
            player.AddDecalItems(decal, "Gallery", pAutoSave: false);
        foreach (var skin in UpgradeLibrary.skinList.familyList[0].m_itemList.Take(6).Where(skin => !player
            .HaveSkinItem(skin.itemName)))
            player.AddSkinItems(skin, "Gallery", pAutoSave: false);
        foreach (var booster in UpgradeLibrary.ConsumableList.familyList[0].m_itemList.Take(4).Where(
            booster => !player.HaveConsumableItem(booster.itemName)))
            player.AddConsumableItems(booster, "Gallery", pAutoSave: false);
    }

    /// <summary>
    /// Equips before the change of panel, so that the garage opens on the filled profile.
    /// </summary>
    protected static void OpenGarage(WindowsManager windows)
    {
        Equip(PlayerDataManager.Instance!);
        windows.ChangeTo(windows.m_UpgradePanel, saveHistory: true);
    }
}

public sealed class PanelGarage : GaragePanels
{
    public override string About => "the garage with a vehicle to buy";

    protected override void Open(WindowsManager windows)
    {
        OpenGarage(windows);
        // The lambda looks the garage up when it runs, 0.3 seconds later. The vehicle chosen is
        // not one that Equip unlocks.
        KvQueueRunner.ExecuteAfterTime(0.3f, static () => Garage.SelectInitialTank("dragon", animated: false));
    }
}

public sealed class PanelGarageOwn : GaragePanels
{
    public override string About => "the garage with worn vehicles of one's own, and a booster that works";

    protected override void Open(WindowsManager windows)
    {
        // Does the work of OpenGarage by hand, because booster and wear have to be in place
        // between Equip and the opening. The two vehicles worn below are the ones that Equip
        // unlocks.
        Equip(PlayerDataManager.Instance!);
        PlayerDataManager.Instance!.addInBuffer(UpgradeLibrary.ConsumableList.familyList[0].m_itemList[0]);
        foreach (var (vehicle, wear) in (ReadOnlySpan<(string, float)>)[("armorcar", 60), ("rhino", 11)])
            PlayerDataManager.Instance!.decDurabilitySelectTank(vehicle, PlayerDataManager.Instance.CurrentUserID, wear);
        windows.ChangeTo(windows.m_UpgradePanel, saveHistory: true);
    }
}

public sealed class PanelGarageResting : GaragePanels
{
    public override string About => "the garage with more equipment than the vehicle has places for";

    protected override void Open(WindowsManager windows)
    {
        var player = PlayerDataManager.Instance!;
        Equip(player);
        // ToArray takes a copy first, so that the loop does not depend on a collection that
        // addInSlot may change.
        foreach (var item in player.GetMyNonConsumableItems().Where(static item => item.family != itemFamily.Vehicle).ToArray())
            player.addInSlot(item, 5);
        windows.ChangeTo(windows.m_UpgradePanel, saveHistory: true);
    }
}

public sealed class PanelGarageWithPad : GaragePanels
{
    public override string About => "the garage as players with a gamepad see it";

    protected override void Open(WindowsManager windows)
    {
        // The manager exists before the pad is attached, and the pad is tapped before the garage
        // opens, so the panel starts with a pad already in use.
        new SceneObject("Devices").Add<MyInputManager>();
        var pad = new InputDevice("Pad") { Class = DeviceClass.Controller };
        InputFeed.Attach(pad);
        InputFeed.Tap(pad, PadControl.DPadUp);
        OpenGarage(windows);
    }
}

public sealed class PanelUpgrades : GaragePanels
{
    public override string About => "the upgrades of a vehicle";

    protected override void Open(WindowsManager windows)
    {
        OpenGarage(windows);
        // The garage is looked up now, when the delegate is made, and only the click waits 0.4
        // seconds.
        KvQueueRunner.ExecuteAfterTime(0.4f, Garage.OnClickUpgrade);
    }
}

public sealed class PanelPayment : GaragePanels
{
    public override string About => "the question before something is paid";

    protected override void Open(WindowsManager windows)
    {
        OpenGarage(windows);
        // The offer is made when the lambda runs. Both null arguments stand where actions could be
        // given, as the exhibit only shows the question.
        KvQueueRunner.ExecuteAfterTime(0.4f, () =>
            windows.ShowConfirmPay(Offer.OfVehicle(TankLibrary.GetTankDataForId("hornet")), null, null));
    }
}

public sealed class PanelUseItem : GaragePanels
{
    public override string About => "the question before a booster is used up";

    protected override void Open(WindowsManager windows)
    {
        OpenGarage(windows);
        var booster = UpgradeLibrary.ConsumableList.familyList[0].m_itemList[0];
        // Waits for the garage, so that the question comes up over it; the booster was picked
        // beforehand.
        KvQueueRunner.ExecuteAfterTime(0.4f, () => windows.ShowConfirmUsingItem(
            Strings.GetValue("UpgradePanel.ConfirmConsumableTitle"),
            Strings.GetValue(
                "UpgradePanel.ConfirmConsumable", ItemUpgradeBase.TextOf(booster)[0], booster.GetTimeLife().ToString2()),
            booster.img, null, null));
    }
}

public sealed class PanelGarageItem : GaragePanels
{
    public override string About => "the garage with an item chosen";

    protected override void Open(WindowsManager windows)
    {
        OpenGarage(windows);
        KvQueueRunner.ExecuteAfterTime(0.5f, static () =>
        {
            // The cell has to exist by now, hence the wait of 0.5 seconds; the selection is then
            // reported by hand, as if the player had made it.
            var item = Garage.GetUiCelUpgradeNoConsumable("INC_MineProximity4")!;
            Garage.onSelectElement(new UiEvent(UiEventKind.Select), item);
        });
    }
}

public sealed class PanelRepairPayment : GaragePanels
{
    public override string About => "the question before a repair is paid";

    protected override void Open(WindowsManager windows)
    {
        var player = PlayerDataManager.Instance!;
        // Wears the selected vehicle by 60 before the garage opens, so that the panel finds it in
        // need of repair.
        player.decDurabilitySelectTank(player.SelectedTank, player.CurrentUserID, 60);
        OpenGarage(windows);
        // Raises the button's own click event, so the question comes by the same way as in play.
        // The button is looked up now and must therefore exist already.
        KvQueueRunner.ExecuteAfterTime(0.4f, Garage.m_bb_repair.Clicked.Raise);
    }
}

public sealed class PanelRepair : GaragePanels
{
    public override string About => "the ways out for a vehicle that is too worn";

    protected override void Open(WindowsManager windows)
    {
        var player = PlayerDataManager.Instance!;
        OpenGarage(windows);
        // The wear comes after the opening here, and the box is then asked for directly, without a
        // click or a delay.
        player.decDurabilitySelectTank(player.SelectedTank, player.CurrentUserID, 95);
        windows.ShowRepairConfir(
            player.SelectedTank, showVideo: false, showChonseVehicle: true, hideCurrentPanel: false, confirmAction: null,
            backAction: null);
    }
}
