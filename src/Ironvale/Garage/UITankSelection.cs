using System.Globalization;
using Ironvale.Engine.UI;
using Ironvale.Profile;
using Ironvale.Profile.Catalogue;

namespace Ironvale.Garage;

/// <summary>
/// A cell with a vehicle's live picture, its name, and the reason why the player can't use it. All parts except the picture are
/// optional.
/// </summary>
public sealed class UITankSelection : CarouselCell<VehicleData, VehicleGlideContext>
{
    private static readonly Color Shade = Color.FromRgb(0x7584AD);

    private string m_tankID = "";

    public Label? m_tx_Tank { get; set; }

    public Image m_RawImage { get; set; } = null!;

    /// <summary>The padlock that marks a vehicle that the player doesn't own.</summary>
    public SceneObject? m_imgLock { get; set; }

    /// <summary>The badge of the rank that the vehicle needs. It is shown while the player's rank is lower.</summary>
    public Image? m_imgLevel { get; set; }

    /// <summary>The object with the slider. It is shown for vehicles with any wear.</summary>
    public SceneObject? m_DurabilityBar { get; set; }

    /// <summary>The slider for the durability, from 0 to 100.</summary>
    public Slider? m_DurabilitySlider { get; set; }

    /// <summary>The group whose opacity depends on the cell's position.</summary>
    public UiGroup? m_canvasGroup { get; set; }

    public Label? tx_Tank => m_tx_Tank;

    public Image RawImage => m_RawImage;

    public SceneObject? imgLock => m_imgLock;

    public Image? imgLevel => m_imgLevel;

    public SceneObject? durabilityBar => m_DurabilityBar;

    public Slider? durabilitySlider => m_DurabilitySlider;

    /// <summary>The vehicle's id in the catalogue.</summary>
    public string tankID
    {
        get => m_tankID;
        set
        {
            m_tankID = value;
            var vehicle = TankLibrary.GetTankDataForId(value);
            ShowLevel(vehicle.minLevel);
            m_tx_Tank?.Phrase = Phrase.Of(vehicle.name);
            UpdateDurability(null);
        }
    }

    public bool isLock { get => m_imgLock is { Active: true }; set => m_imgLock?.Active = value; }

    // The key of the live picture contains the cell's id and not the vehicle's, because the cell shows different vehicles one
    // after the other.
    private string VehicleKey => Object.Id.ToString(CultureInfo.InvariantCulture);

    public override void UpdateContent(VehicleData item)
    {
        tankID = item.vehicleID;
        if (Context is null)
            return;
        ShowDurability(DurabilityOf(item));
        isLock = item.isLock;
        if (Context.celSize > 0 && m_RawImage.Rect.Width != Context.celSize)
            m_RawImage.Rect.Size = new Vector2(Context.celSize);
        ShowPreview(item);
    }

    public override void UpdatePosition(float position)
    {
        var rect = Object.Require<UiRect>();
        var parent = Object.Parent!.Require<UiRect>();
        rect.Pivot = new Vector2(0.5f);
        if (Context is not null && PreviewTanks.GetPreviewTanks(Context.idPreview, VehicleKey) is { } preview)
        {
            var model = preview.tankRotatorPreview.Object;
            if (Context.sceleCurve is { Keys.Count: > 0 } size)
                model.LocalScale = new Vector3(size.At(position));
            if (Context.yCurve is { Keys.Count: > 0 } height)
                model.LocalPosition = new Vector3(0, height.At(position), 0);
            if (Context.alphaCurve is { Keys.Count: > 0 } opacity)
                m_canvasGroup?.Alpha = opacity.At(position);
            if (Context.lightCurve is { Keys.Count: > 0 } light)
                m_RawImage.Color = Color.Lerp(Shade, Color.White, light.At(position));
        }
        rect.AnchoredPosition = rect.AnchoredPosition with { X = parent.Width * position };
    }

    public void ShowDurability(float durability)
    {
        m_DurabilitySlider?.Value = durability;
        m_DurabilityBar?.Active =
            Context is not { showDurability: false } && durability < GameConsts.k_maxDurability;
    }

    public void OnPressedCell() => Context?.OnPressedCell?.Invoke(this);

    protected override void OnEnabled()
    {
        if (m_DurabilitySlider is not null)
            TimeEventManager.addListener(GameConsts.k_EVENT_CALC_DURABILIT, UpdateDurability);
    }

    protected override void OnDisabled()
    {
        if (m_DurabilitySlider is not null)
            TimeEventManager.RemoveListener(GameConsts.k_EVENT_CALC_DURABILIT, UpdateDurability);
    }

    protected override void OnFirstFrame() => Object.Get<Button>()?.Clicked.Add(OnPressedCell);

    private void UpdateDurability(object? change)
    {
        if (PlayerDataManager.Instance is { } player && player.IsTankUnlocked(m_tankID))
            ShowDurability(player.SelectedDurabilit(m_tankID));
    }

    /// <summary>The durability to show. A vehicle that the player doesn't own is whole.</summary>
    private static float DurabilityOf(VehicleData item) => item.isLock ? GameConsts.k_maxDurability : item.durability;

    private void ShowLevel(int level)
    {
        if (m_imgLevel is null)
            return;
        var isMissing = PlayerDataManager.Instance is { } player && player.Level < level && level <= UpgradeLibrary.patents.Count;
        m_imgLevel.Object.Active = isMissing;
        if (isMissing)
            m_imgLevel.Texture = UpgradeLibrary.patents[level - 1];
    }

    private void ShowPreview(VehicleData item)
    {
        var vehicle = TankLibrary.GetTankDataForId(item.vehicleID);
        var durability = DurabilityOf(item);
        if (PreviewTanks.GetPreviewTanks(Context.idPreview, VehicleKey) is { } preview)
        {
            preview.ShowVehicle(vehicle);
            PreviewTanks.ApplyDecal(item.decal, item.skin, durability, preview);
        }
        else if (Context.prefabTankPreview is { } rig)
        {
            PreviewTanks.AddTankPreview(
                Context.idPreview, VehicleKey, vehicle, rig, m_RawImage, Context.autoResizeCamera, item.decal, item.skin,
                durability);
        }
        if (Context.paint is { } colour
            && PreviewTanks.GetPreviewTanks(Context.idPreview, VehicleKey)?.tankRotatorPreview.render is { } model)
            PreviewPaint.Paint(model.Object, colour);
    }
}
