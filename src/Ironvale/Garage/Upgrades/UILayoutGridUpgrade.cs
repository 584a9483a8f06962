using Ironvale.Engine.Audio;
using Ironvale.Engine.Graphics;
using Ironvale.Engine.Tweening;
using Ironvale.Engine.UI;
using Ironvale.Profile;
using Ironvale.Profile.Catalogue;
using Ironvale.Services;
using Ironvale.UI.Framework;

namespace Ironvale.Garage.Upgrades;

/// <summary>
/// The grid where players buy and equip the items of one family, such as decals. Each item stands below the badge of the rank
/// that it needs. The panel that opens the grid sets <see cref="s_UpgradeParams"/>.
/// </summary>
public sealed partial class UILayoutGridUpgrade : Component
{
    private const string k_KeyPreview = "UILayoutGridUpgrade.";

    private Tween? m_SequenceFadeOut;
    private UICelUpgInventory? m_CurrentSelectedItem;

    // The settings that are used again when the player returns from another panel.
    private UpgradeParams? m_left;

    /// <summary>The settings for the grid. It waits until they are set, and resets them when it closes.</summary>
    public static UpgradeParams? s_UpgradeParams { get; set; }

    public Label m_txtTitle { get; set; } = null!;

    /// <summary>The large cell with the chosen item.</summary>
    public UICelUpgInventory m_UISelectedItem { get; set; } = null!;

    /// <summary>The name of the chosen item.</summary>
    public Label m_txtName { get; set; } = null!;

    public Color m_SelectColor { get; set; } = Theme.Accent;

    /// <summary>The border's colour for owned items that aren't chosen. For items that can be bought it is fainter.</summary>
    public Color m_UnSelectColor { get; set; } = Color.FromRgb(0xB9C9E8);

    /// <summary>The materials for grey and normal pictures. Their value "_EffectAmount" is the share of grey.</summary>
    public Material m_GrayscaleMaterial { get; set; } = null!;

    public Material m_NoGrayscaleMaterial { get; set; } = null!;

    /// <summary>The button that buys or equips the chosen item.</summary>
    public Button m_bb_Select { get; set; } = null!;

    /// <summary>The sound when the player starts a booster, an item that works for a limited time.</summary>
    public AudioClip? m_UsingSound { get; set; }

    /// <summary>The group with the button that buys or equips. The tutorial switches it off.</summary>
    public UiGroup m_CanvasGroup { get; set; } = null!;

    /// <summary>The group with the chosen item's details. It fades out and in when another item is chosen.</summary>
    public UiGroup m_CanvasGroupAnime { get; set; } = null!;

    /// <summary>
    /// The template for the grid's own live picture of the vehicle. The grid needs one for decals and paint schemes if the panel
    /// that opened it has none.
    /// </summary>
    public Template m_previewTemplate { get; set; } = null!;

    public UiRect detail => m_Detail;

    public Label textButton => m_bb_Select.Caption();

    public UiGroup canvasGroup => m_CanvasGroup;

    /// <summary>Whether the layout is complete and an item is chosen.</summary>
    public bool init { get; private set; }

    private static PlayerDataManager Player => PlayerDataManager.Instance!;

    private static UpgradeParams Shown => s_UpgradeParams!;

    protected override void OnCreated()
    {
        m_bb_Select.Clicked.Add(OnClickSelectBay);
        m_UISelectedItem.borderColor = m_SelectColor;
        m_ScrollDetail.Viewport!.SizeChanged.Add(Arrange);
        if (m_bb_Select.Object.Get<KvExButton>() is { } shortcut)
            shortcut.handleJoyClick += handleJoyClick;
    }

    protected override void OnEnabled()
    {
        s_UpgradeParams ??= Renew(m_left);
        StartRoutine(CoLoad());
        TimeEventManager.addListener(GameConsts.K_EVENT_REMOVECONFIGCHANG, onRemoteConfigChange);
        AnalyticsManager.ScreenVisit("Upgrade");
    }

    protected override void OnDisabled()
    {
        TimeEventManager.RemoveListener(GameConsts.K_EVENT_REMOVECONFIGCHANG, onRemoteConfigChange);
        GiveBackPreview();
        // It names a button of this panel.
        WindowsManager.TakeBack(m_noPlace);
        init = false;
        m_left = s_UpgradeParams;
        m_CurrentSelectedItem = null;
        s_UpgradeParams = null;
        m_model = null;
    }

    /// <summary>
    /// Updates the owned items in the settings, because the player may have won items from reward boxes meanwhile.
    /// </summary>
    private static UpgradeParams? Renew(UpgradeParams? left)
    {
        if (left is null)
            return null;
        UpgradeLibrary.GetFamilyUpgrade(left.tankId, left.Family.FamilyType, out _, out var mine, out _);
        left.MyItems = mine ?? [];
        return left;
    }

    private void onRemoteConfigChange(object? change) => StartRoutine(LoadAgain());

    /// <summary>
    /// Loads the grid again once no dialog covers it, because the item that a dialog is about must stay chosen.
    /// </summary>
    private IEnumerator<Wait?> LoadAgain()
    {
        yield return Wait.Until(() => WindowsManager.Instance is { } windows && windows.currentPanel == Object.Get<UiRect>()
            && !windows.AnyModalActive());
        StartRoutine(CoLoad());
    }

    private IEnumerator<Wait?> CoLoad()
    {
        init = false;
        while (s_UpgradeParams is null)
            yield return null;
        m_txtTitle.Text = Shown.title;
        var first = BuildLayout();
        yield return Wait.EndOfFrame;
        if (first is null || s_UpgradeParams is null)
            yield break;
        // The program chooses this item, not the player, so there is no sound and no animation.
        first.playSoundSelection = false;
        Focus.Set(null);
        Focus.Set(first.Object);
        Object.Require<UISelectOnInput>().objectSelected = true;
        first.playSoundSelection = true;
        init = true;
    }

    /// <summary>Whether the gamepad's shortcut may buy: only while an item has the focus.</summary>
    private static bool handleJoyClick() => Focus.Current?.Get<UICelUpgInventory>() is not null;

    /// <summary>The settings for the grid.</summary>
    public sealed class UpgradeParams
    {
        /// <summary>
        /// The item that is chosen when the grid opens, and later the one that the player has chosen; null for the first one in
        /// the grid.
        /// </summary>
        public IItemUpgrade? lestSelectedItem { get; set; }

        /// <summary>Whether lines are drawn between items and those that they need.</summary>
        public bool tree { get; set; }

        public IFamilyUpgrade Family { get; set; } = null!;

        /// <summary>The items of the family that the player owns.</summary>
        public IItemUpgrade[] MyItems { get; set; } = [];

        /// <summary>The family's name in the player's language.</summary>
        public string title { get; set; } = "";

        /// <summary>The id of the vehicle that the items are for.</summary>
        public string tankId { get; set; } = "";

        /// <summary>The live picture of the vehicle on the panel that opened the grid; null if there is none.</summary>
        public PreviewTanks? previewTanks { get; set; }

        /// <summary>The names of items that are shown even if they aren't <see cref="IItemUpgrade.Enabled"/>.</summary>
        public string[]? forceEnableItens { get; set; }
    }
}
