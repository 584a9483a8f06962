/*
 * Puts the menu tutorial on show at chosen steps, for a player who gets no starter kit.
 * PanelExhibit calls Open about 1.6 seconds after the first frame, and the delays given here count
 * from that call. The plain class leaves the tutorial where it begins and the gift asks it for the
 * next step. The classes built on FirstStepsVehicle add coins, open the garage and then move the
 * tutorial by their own Step.
 */
using Ironvale.Engine.UI;
using Ironvale.Foundation;
using Ironvale.Garage;
using Ironvale.Profile;
using Ironvale.UI.Framework;

namespace Ironvale.Gallery.Exhibits.Panels;

/// <summary>
/// The main menu of a new player, with the box that explains the first step. Derive from this class to see another step.
/// </summary>
public class FirstSteps : PanelExhibit
{
    public override string About => "the first steps in the menus: the way into the training";

    protected sealed override bool IsForNewcomers => true;

    protected override void Open(WindowsManager windows) { }
}

public sealed class FirstStepsGift : FirstSteps
{
    public override string About => "the first steps: the gift";

    protected override void Open(WindowsManager windows) =>
        KvQueueRunner.ExecuteAfterTime(0.6f, windows.m_MenuTutorial!.m_tutorialManager.Next);
}

public class FirstStepsVehicle : FirstSteps
{
    public override string About => "the first steps: a vehicle is to be bought";

    protected virtual int Step => 6;

    protected override void Open(WindowsManager windows) => KvQueueRunner.ExecuteAfterTime(0.6f, () =>
    {
        PlayerDataManager.Instance!.AddCurrency(KvRemoteSettings.InitialCoins, "gallery", "", pAutoSave: false);
        windows.ChangeTo(windows.m_UpgradePanel, saveHistory: true);
        // Comes after ChangeTo, so that the garage is already asked for when the tutorial moves.
        windows.m_MenuTutorial!.m_tutorialManager.MoveBy(Step);
    });
}

public sealed class FirstStepsWelcome : FirstStepsVehicle
{
    public override string About => "the first steps: the garage is introduced";

    protected override int Step => 3;
}

public sealed class FirstStepsMine : FirstStepsVehicle
{
    public override string About => "the first steps: the mine is to be chosen";

    protected override int Step => 7;
}

public sealed class FirstStepsFinder : FirstStepsVehicle
{
    public override string About => "the first steps: the enemy finder is chosen and to be fitted";

    /// <summary>
    /// The 1.6 seconds before Open and the 2 below make 3.6, which is later than the default of 3.
    /// </summary>
    public override float SecondsBeforePicture => 4;

    protected override int Step => 10;

    protected override void Open(WindowsManager windows)
    {
        base.Open(windows);
        var garage = windows.m_UpgradePanel!.Object.Require<UIUpgradePanel>();
        // The base class acts after 0.6 seconds, which leaves 1.4 for the garage and the tutorial
        // to settle before the cell is looked up.
        KvQueueRunner.ExecuteAfterTime(
            2, () => Focus.Set(garage.GetUiCelUpgradeNoConsumable(GameConsts.k_INC_SeekEnemy)!.Object));
    }
}

public sealed class FirstStepsFitted : FirstStepsVehicle
{
    public override string About => "the first steps: the enemy finder is fitted, and all is done";

    public override float SecondsBeforePicture => 4;

    protected override int Step => 10;

    protected override void Open(WindowsManager windows)
    {
        base.Open(windows);
        var player = PlayerDataManager.Instance!;
        // Must stay longer than the 0.6 seconds of the base class, so that the tutorial has moved
        // before the finder is fitted.
        KvQueueRunner.ExecuteAfterTime(1.4f, () =>
        {
            // First throws if the player does not hold the finder by this time.
            var finder = player.GetMyNonConsumableItems().First(static item => item.itemName == GameConsts.k_INC_SeekEnemy);
            player.addInSlot(finder, 3);
        });
    }
}
