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
/// All items of one family under the ranks that sell them, to be bought and used. Whoever opens it says which family, in
/// <see cref="s_UpgradeParams"/>.
/// </summary>
public sealed partial class UILayoutGridUpgrade : Component
{
    private const string k_KeyPreview = "UILayoutGridUpgrade.";

    private Tween? m_SequenceFadeOut;
    private UICelUpgInventory? m_CurrentSelectedItem;

    // What a step back shows again, when another panel has taken the grid's place.
    private UpgradeParams? m_left;

    /// <summary>What to show. The grid waits for it and forgets it when it closes.</summary>
    public static UpgradeParams? s_UpgradeParams { get; set; }

    public Label m_txtTitle { get; set; } = null!;

    /// <summary>The chosen item, large.</summary>
    public UICelUpgInventory m_UISelectedItem { get; set; } = null!;

    /// <summary>The large item's name.</summary>
    public Label m_txtName { get; set; } = null!;

    public Color m_SelectColor { get; set; } = Theme.Accent;

    /// <summary>Of what is owned or can be bought.</summary>
    public Color m_UnSelectColor { get; set; } = Color.FromRgb(0xB9C9E8);

    /// <summary>"_EffectAmount" greys a picture: all of it, or nothing.</summary>
    public Material m_GrayscaleMaterial { get; set; } = null!;

    public Material m_NoGrayscaleMaterial { get; set; } = null!;

    /// <summary>Buys the chosen item, or fits it.</summary>
    public Button m_bb_Select { get; set; } = null!;

    public AudioClip? m_FailBayVeichicleClip { get; set; }

    /// <summary>Everything but the items, for the tutorial.</summary>
    public UiGroup m_CanvasGroup { get; set; } = null!;

    /// <summary>Dims while another item's values take their place.</summary>
    public UiGroup m_CanvasGroupAnime { get; set; } = null!;

    /// <summary>For decals and paints when no other panel shows the vehicle already.</summary>
    public Template m_previewTemplate { get; set; } = null!;

    public UiRect detail => m_Detail;

    public Label textButton => m_bb_Select.Caption();

    public UiGroup canvasGroup => m_CanvasGroup;

    /// <summary>Whether everything stands and an item is chosen.</summary>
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
        init = false;
        if (s_UpgradeParams is not null && m_CurrentSelectedItem?.item is { } chosen)
            s_UpgradeParams.lestSelectedItem = chosen;
        m_left = s_UpgradeParams;
        m_CurrentSelectedItem = null;
        s_UpgradeParams = null;
        m_model = null;
    }

    /// <summary>Meanwhile the player may have opened boxes.</summary>
    private static UpgradeParams? Renew(UpgradeParams? left)
    {
        if (left is null)
            return null;
        UpgradeLibrary.GetFamilyUpgrade(left.tankId, left.Family.FamilyType, out _, out var mine, out _);
        left.MyItems = mine ?? [];
        return left;
    }

    private void onRemoteConfigChange(object? change) => StartRoutine(LoadAgain());

    /// <summary>Not below a question: what it asks about is to stay chosen.</summary>
    private IEnumerator<Wait?> LoadAgain()
    {
        yield return Wait.Until(() => WindowsManager.Instance is { } windows && windows.currentPanel == Object.Get<UiRect>()
            && !windows.AnyModalActive());
        if (m_CurrentSelectedItem?.item is { } chosen)
            Shown.lestSelectedItem = chosen;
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
        // Without sound and pulse: nobody has chosen anything yet.
        first.playSoundSelection = false;
        Focus.Set(null);
        Focus.Set(first.Object);
        Object.Require<UISelectOnInput>().objectSelected = true;
        first.playSoundSelection = true;
        init = true;
    }

    /// <summary>The pad's shortcut buys only while an item has the focus.</summary>
    private static bool handleJoyClick() => Focus.Current?.Get<UICelUpgInventory>() is not null;

    /// <summary>What the grid shows.</summary>
    public sealed class UpgradeParams
    {
        /// <summary>The item to begin with; null for the first one.</summary>
        public IItemUpgrade? lestSelectedItem { get; set; }

        /// <summary>Whether lines lead from each item to those that it needs.</summary>
        public bool tree { get; set; }

        public IFamilyUpgrade Family { get; set; } = null!;

        /// <summary>What the player owns of the family.</summary>
        public IItemUpgrade[] MyItems { get; set; } = [];

        /// <summary>The family's name in the player's language.</summary>
        public string title { get; set; } = "";

        /// <summary>The vehicle that the items are for.</summary>
        public string tankId { get; set; } = "";

        /// <summary>The vehicle as the panel below shows it; null without such a panel.</summary>
        public PreviewTanks? previewTanks { get; set; }

        /// <summary>Items that are shown although they aren't offered.</summary>
        public string[]? forceEnableItens { get; set; }
    }
}
