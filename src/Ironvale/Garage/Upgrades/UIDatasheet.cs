using Ironvale.Combat.Items;
using Ironvale.Engine.Tweening;
using Ironvale.Engine.UI;
using Ironvale.Net;
using Ironvale.Profile;
using Ironvale.Profile.Catalogue;

namespace Ironvale.Garage.Upgrades;

/// <summary>Shows a vehicle's values with its upgrades and its wear.</summary>
public sealed class UIDatasheet : Component
{
    private const float k_kilometresPerHour = 3.6f;

    private Tween? m_SequencePool;
    private TankTypeDefinition m_LastDeftank = new();
    private UnlockTank m_LastUserTank = new();
    private Action<TankTypeDefinition>? m_onChangeValue;
    private bool m_updareDataSheetByTimeDurabilit = true;

    public UIStatLine m_tx_speed { get; set; } = null!;

    public UIStatLine m_tx_armor { get; set; } = null!;

    public UIStatLine m_tx_fire { get; set; } = null!;

    public UIStatLine m_tx_damage { get; set; } = null!;

    public UIStatLine m_tx_distance { get; set; } = null!;

    /// <summary>The seconds until a shot has its full force.</summary>
    public Label? m_tx_timeCharge { get; set; }

    /// <summary>The number of mines that the vehicle carries.</summary>
    public Label? m_tx_mines { get; set; }

    public Color m_ColorUpgrade { get; set; } = Theme.Good;

    public Color m_ColorUnUpgrade { get; set; } = Theme.Text;

    /// <summary>The colour of the speed and armour that a vehicle has lost by wear.</summary>
    public Color m_UnSelectColor { get; set; } = Theme.Bad;

    /// <summary>The group that fades out and in while the values change.</summary>
    public UiGroup m_CanvasGroupAnimationDatasheet { get; set; } = null!;

    /// <param name="definition">The vehicle's definition in the catalogue.</param>
    /// <param name="owned">The player's vehicle; a blank record if the player doesn't own it.</param>
    public void ShowVehicleDatasheet(TankTypeDefinition definition, UnlockTank owned)
    {
        m_LastDeftank = definition;
        m_LastUserTank = owned;
        InternalShowVehicleDatasheet(definition, owned);
    }

    /// <summary>Shows the values with an animation: they change while the panel is faded out.</summary>
    /// <param name="onChangeValue">Called when the values change.</param>
    /// <inheritdoc cref="ShowVehicleDatasheet"/>
    public void AminateShowVehicleDataSheet(
        TankTypeDefinition definition, UnlockTank owned, Action<TankTypeDefinition>? onChangeValue)
    {
        m_updareDataSheetByTimeDurabilit = false;
        m_LastDeftank = definition;
        m_LastUserTank = owned;
        m_onChangeValue = onChangeValue;
        m_CanvasGroupAnimationDatasheet.playAnimation(ref m_SequencePool, ShowLast);
    }

    public void InternalShowVehicleDatasheet(TankTypeDefinition definition, UnlockTank owned)
    {
        var facts = VehicleFacts.Of(definition, owned);
        var best = VehicleFacts.Best;
        var isOwned = owned.tankID.Length > 0;
        var wear = definition.debufferVehicle;
        var upgraded = owned.ApplyAddOn(definition, applyDebuffer: false);
        var lostSpeed = isOwned ? Util.debufferSpeed(wear.speed, wear.armor, upgraded, owned) : 0;
        var lostArmor = isOwned ? Util.debufferArmor(wear.speed, wear.armor, upgraded, owned) : 0;

        m_tx_damage.Show(Phrase.Format("{0:N1}", facts.Damage), ColourFor(owned.addOnExplosion), facts.Damage / best.Damage);
        m_tx_speed.Show(
            WithLoss(facts.Speed * k_kilometresPerHour, lostSpeed * k_kilometresPerHour, "{0:N0} km/h", "{0:N1} km/h"),
            ColourFor(owned.addOnSpeed),
            (facts.Speed - lostSpeed) / best.Speed);
        m_tx_armor.Show(
            WithLoss(facts.Armor, lostArmor, "{0:N1}", "{0:N1}"),
            ColourFor(owned.addOnArmor),
            (facts.Armor - lostArmor) / best.Armor);
        m_tx_fire.Show(
            Phrase.Format("{0:N2}/s", facts.FireRate), ColourFor(owned.addOnFiresPerSecond), facts.FireRate / best.FireRate);
        m_tx_distance.Show(Phrase.Format("{0:N0} m", facts.Reach), ColourFor(owned.addOnFireLaucher), facts.Reach / best.Reach);
        m_tx_timeCharge?.Phrase = Phrase.Format("{0:N2} s", definition.primaryWeapon.chargeTime);
        // As in a match, the vehicle carries one mine and these additional ones.
        var usual = ArtefactLibrary.Instance?.GetDataForId(ArtefactType.TankMine).addCount ?? 0;
        var more = Array.Find(definition.addOnWeapons, static extra => extra.familyItem == itemFamily.Mine)?.addOnCount ?? 0;
        m_tx_mines?.Phrase = Phrase.Format("{0}", 1 + usual + more);
    }

    protected override void OnEnabled()
    {
        m_updareDataSheetByTimeDurabilit = true;
        TimeEventManager.addListener(GameConsts.k_EVENT_CALC_DURABILIT, UpdateDurability);
        TimeEventManager.addListener(GameConsts.k_EVENT_GAME_BAY_ITEM, UpdateDurability);
    }

    protected override void OnDisabled()
    {
        TimeEventManager.RemoveListener(GameConsts.k_EVENT_CALC_DURABILIT, UpdateDurability);
        TimeEventManager.RemoveListener(GameConsts.k_EVENT_GAME_BAY_ITEM, UpdateDurability);
    }

    private Color ColourFor(float addOn) => addOn > 0 ? m_ColorUpgrade : m_ColorUnUpgrade;

    /// <summary>
    /// Shows a value after its loss by wear, and the loss. Both are rounded so that they add up to the original value.
    /// </summary>
    private Phrase WithLoss(float value, float lost, string whole, string worn)
    {
        var left = MathF.Round(value - lost, 1);
        var less = MathF.Round(value, 1) - left;
        return lost <= 0 || less <= 0
            ? Phrase.Format(whole, value)
            : Phrase.Format($"<color=#{m_UnSelectColor.ToHex()}>(-{{1:N1}})</color> {worn}", left, less);
    }

    private void ShowLast()
    {
        InternalShowVehicleDatasheet(m_LastDeftank, m_LastUserTank);
        m_updareDataSheetByTimeDurabilit = true;
        m_onChangeValue?.Invoke(m_LastDeftank);
    }

    private void UpdateDurability(object? change)
    {
        if (!m_updareDataSheetByTimeDurabilit || m_LastDeftank.id.Length == 0)
            return;
        m_LastUserTank = PlayerDataManager.Instance!.GetUnlockedTank(m_LastDeftank.id);
        InternalShowVehicleDatasheet(m_LastDeftank, m_LastUserTank);
    }
}
