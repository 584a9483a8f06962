using Ironvale.Combat.Items;
using Ironvale.Combat.Weapons;
using Ironvale.Profile;
using Ironvale.Profile.Catalogue;

namespace Ironvale.UI.Hud;

/// <summary>Counts the time until the tank returns, and applies the player's upgrades and equipment to it.</summary>
public sealed partial class UISpawnPanel
{
    /// <param name="elapsed">The seconds that have passed already.</param>
    /// <param name="total">The total time in seconds.</param>
    public void CountDownBar(float elapsed, float total)
    {
        m_coRoutineCountDown?.Stop();
        m_coRoutineCountDown = StartRoutine(CountDown(Clock.GameTime - elapsed, total));
    }

    private IEnumerator<Wait?> CountDown(double since, float total)
    {
        var bar = m_SliderCountDown;
        while (Clock.GameTime < since + total)
        {
            var left = (float)(since + total - Clock.GameTime);
            bar.Value = (bar.Maximum - bar.Minimum) * left / total;
            m_Seconds.Text = ((int)MathF.Ceiling(left)).ToString(Strings.cultureInfo);
            yield return s_wait;
        }
        while (Windows.abandonGamePanelActive() || !Clock.HasPassed(m_KeyPressedAt, k_keySeconds))
            yield return null;
        CloseAndSpawn();
    }

    private void CloseAndSpawn()
    {
        if (!Windows.inGameScene || tankManager is null)
            return;
        if (IsTooWorn())
        {
            ShowPanel(false);
            OfferRepair();
            return;
        }
        applyUpgrades();
        var durability = (byte)Player.GetUnlockedTank(m_SelectedTank).durability;
        var respawn = ActionToRespawn;
        Windows.CloseRespawnPanel();
        respawn?.Invoke(m_SelectedTank, m_SelectDecal, m_SelectSkin, durability);
    }

    /// <summary>
    /// Whether the vehicle is too worn to return. A lent vehicle, which the player doesn't own, is never too worn.
    /// </summary>
    private bool IsTooWorn() => Player.IsTankUnlocked(m_UISelectedVehicle.tankID)
        && Durability.IsTooLowToReturn(Player.SelectedDurabilit(m_UISelectedVehicle.tankID));

    private void OfferRepair() => Windows.ShowRepairConfir(
        m_UISelectedVehicle.tankID, showVideo: false, showChonseVehicle: true, hideCurrentPanel: false, ResultReapirUI,
        ResultBackReapirUI);

    private void ResultReapirUI(string vehicleId)
    {
        if (vehicleId == m_UISelectedVehicle.tankID)
            return;
        tankSelect(vehicleId);
        UpdateDurability(null);
    }

    /// <summary>
    /// Called when the player closes the repair dialog. If the vehicle is still too worn, the dialog opens again; otherwise the
    /// vehicle returns.
    /// </summary>
    private void ResultBackReapirUI()
    {
        if (!Object.ActiveInTree)
            return;
        if (!IsTooWorn())
            CloseAndSpawn();
        else
            StartRoutine(CoroutineUtil.CoExecuteAction((Wait?)null, OfferRepair));
    }

    private void applyUpgrades()
    {
        if (tankManager is not { m_LandVehicle: { } vehicle, m_PlayMove: { } driver } tank
            || !Player.IsTankUnlocked(m_SelectedTank))
            return;
        var definition = TankLibrary.GetTankDataForId(m_SelectedTank);
        if (m_SelectedTank == vehicle.vehicleID)
        {
            definition = Player.GetUnlockedTank(m_SelectedTank).ApplyAddOn(definition, applyDebuffer: true);
            vehicle.ConfigTank(definition);
            vehicle.enableMoveTurrent = Player.HaveUpgradeItemInTank(m_SelectedTank, GameConsts.k_INC_TurretTurnN2);
        }
        driver.enableAutoFire = Player.HaveUpgradeItemInTank(m_SelectedTank, GameConsts.k_INC_AutoFireN4);
        var items = Player.GetSlotsInUse(m_SelectedTank);
        items.AddRange(Player.GetItensInBuffers());
        if (ArtefactLibrary.Instance is { } library)
            tank.m_Instance.Get<SecondaryWeapon>()?.ChangeSecondaryWeapon(
                definition, library.GetArtefactInSlot(items));
        driver.ReplaceInstanceItensInSlot(items);
    }
}
