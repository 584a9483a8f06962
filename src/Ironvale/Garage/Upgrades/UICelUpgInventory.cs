using Ironvale.Engine.Audio;
using Ironvale.Engine.Graphics;
using Ironvale.Engine.Tweening;
using Ironvale.Engine.UI;
using Ironvale.Profile;
using Ironvale.Profile.Catalogue;

namespace Ironvale.Garage.Upgrades;

/// <summary>A cell that shows one item of the catalogue and reports when the player chooses or uses it.</summary>
public sealed class UICelUpgInventory : Widget
{
    // The corner radius of paint schemes' pictures. It is more than half a cell, so that they are round.
    private const float k_round = 100;
    private const string k_empty = "Empty";
    private const float k_pulseSize = 1.05f;
    private const float k_pulseSeconds = 0.15f;

    private Tween? m_SequenceAnimeScale;
    private bool m_islock;

    /// <summary>Called when the cell is clicked or tapped, or pressed by key or pad.</summary>
    public Action<UiEvent, UICelUpgInventory>? onClickElement { get; set; }

    /// <summary>Called when the cell gets the focus. A press gives it the focus too.</summary>
    public Action<UiEvent, UICelUpgInventory>? onSelectElement { get; set; }

    public Action<UiEvent, UICelUpgInventory>? onDeselectElement { get; set; }

    /// <summary>The item's picture.</summary>
    public Image m_img { get; set; } = null!;

    /// <summary>The cell's border.</summary>
    public Graphic m_imgSelect { get; set; } = null!;

    /// <summary>
    /// The mark of an item that the player doesn't own, or for which the vehicle has no slot: a padlock, coins if the item is for
    /// sale, or a pause sign.
    /// </summary>
    public SceneObject m_imgLock { get; set; } = null!;

    public Label m_tx_count { get; set; } = null!;

    /// <summary>The time that an active booster has left.</summary>
    public Label? m_tx_TimeLeft { get; set; }

    /// <summary>
    /// The mark that the item is in use. If it is a picture, its filled share is the share of a booster's time that is left.
    /// </summary>
    public Graphic m_imgUsing { get; set; } = null!;

    /// <summary>A frame that is shown while the item is in use.</summary>
    public Graphic? m_usingFrame { get; set; }

    /// <summary>The object with the mark that the item is in use.</summary>
    public SceneObject m_ObjUsing { get; set; } = null!;

    public AudioClip? m_SelectSound { get; set; }

    /// <summary>The colour of the picture while the item isn't owned, or while the vehicle has no slot for it.</summary>
    public Color m_lockedColour { get; set; } = Color.White;

    /// <summary>Whether the cell shows equipment for which the vehicle has no slot.</summary>
    public bool Rests { get; private set; }

    /// <summary>Whether the item's name appears while the mouse is on the cell.</summary>
    public bool m_namesItem { get; set; } = true;

    /// <summary>Whether choosing the cell plays a sound and an animation.</summary>
    public bool playSoundSelection { get; set; } = true;

    /// <summary>
    /// Whether the player's rank is high enough to buy the item. Outside <see cref="UILayoutGridUpgrade"/>, the panel for buying
    /// items, it is always true.
    /// </summary>
    public bool Avaliable { get; private set; } = true;

    public itemFamily family { get; set; }

    /// <summary>The item; null for an empty cell.</summary>
    public IItemUpgrade? item { get; private set; }

    /// <summary>Whether the cell stands for a whole family, of which the player owns nothing yet.</summary>
    public bool isFamily { get; set; }

    /// <summary>The name of what the cell shows, which a colon and a description may follow; empty for an empty cell.</summary>
    public string About => item switch
    {
        null => "",
        { itemName: GameConsts.k_selectTank } => Strings.GetValue("UpgradePanel.tx_SubTitle"),
        _ when isFamily => Strings.GetUpgradeText(family.ToString()),
        _ => Strings.GetUpgradeText(item.descTag.Length > 0 ? item.descTag : item.itemName),
    };

    public Image img => m_img;

    public SceneObject objUsing => m_ObjUsing;

    public Label tx_count => m_tx_count;

    public bool isLock
    {
        get => m_islock;
        set
        {
            m_islock = value;
            m_imgLock.Active = value;
            m_img.Color = value ? m_lockedColour : Color.White;
        }
    }

    /// <summary>
    /// The colour of the border. If the cell has the focus, a change plays a sound and an animation, unless
    /// <see cref="playSoundSelection"/> is off.
    /// </summary>
    public Color borderColor
    {
        get => m_imgSelect.Color;
        set
        {
            if (value == m_imgSelect.Color)
                return;
            if (playSoundSelection && IsFocused)
            {
                AudioManager.PlaySoundUI(m_SelectSound);
                Pulse();
            }
            m_imgSelect.Color = value;
        }
    }

    /// <summary>Whether the player may buy an item at the present rank.</summary>
    public static bool HasRankFor(IItemUpgrade item) =>
        KvRemoteSettings.UpgradeFreePatent || PlayerDataManager.Instance is not { } player || player.Level >= item.minLevel;

    /// <summary>Shows an item; it is grey if the player's rank is too low.</summary>
    public void AssingItem(IItemUpgrade shown, Material grey, Material plain)
    {
        Avaliable = HasRankFor(shown);
        AssingItem(shown, Avaliable ? plain : grey);
    }

    public void AssingItem(IItemUpgrade? shown, Material? material)
    {
        AssingItem(shown);
        m_img.Material = material;
    }

    public void AssingItem(IItemUpgrade? shown)
    {
        item = shown;
        isFamily = false;
        Object.Name = shown?.itemName ?? k_empty;
        family = shown?.family ?? itemFamily.Vehicle;
        m_img.Texture = shown?.img;
        m_img.Enabled = shown is not null;
        m_img.Radius = shown is SkinItem ? k_round : 0;
    }

    /// <summary>Shows coins instead of the padlock on an item for which the player needs nothing but coins.</summary>
    public void ShowWhetherForSale(bool isForSale)
    {
        var mark = m_imgLock.Require<Label>();
        mark.Text = isForSale ? Icons.Coins : Icons.Lock;
        mark.Color = isForSale ? Theme.Accent : Theme.Text;
    }

    /// <summary>Marks equipment for which the vehicle has no slot.</summary>
    public void ShowRest(bool rests)
    {
        isLock = Rests = rests;
        m_imgLock.Require<Label>().Text = Icons.Pause;
    }

    public void UsingItem(bool isUsed)
    {
        m_imgUsing.Enabled = isUsed;
        m_usingFrame?.Enabled = isUsed;
    }

    /// <summary>Shows whether a booster is active, and the time that it has left.</summary>
    public void UsingItemConsumable(bool isUsed, TimeSpan total, TimeSpan left)
    {
        UsingItem(isUsed);
        if (m_tx_TimeLeft is not { } time)
            return;
        time.Enabled = isUsed;
        if (!isUsed)
            return;
        time.Text = left.ToString2();
        if (m_imgUsing is Image share)
            share.FillAmount = (float)(left.TotalMinutes / total.TotalMinutes);
    }

    protected override void OnClicked(UiEvent happened) => onClickElement?.Invoke(happened, this);

    protected override void OnSubmitted(UiEvent happened) => onClickElement?.Invoke(happened, this);

    protected override void OnSelected(UiEvent happened)
    {
        base.OnSelected(happened);
        onSelectElement?.Invoke(happened, this);
    }

    protected override void OnDeselected(UiEvent happened)
    {
        base.OnDeselected(happened);
        onDeselectElement?.Invoke(happened, this);
    }

    private void Pulse()
    {
        m_SequenceAnimeScale ??= Tween.Of(this).Scale(Object, k_pulseSize, k_pulseSeconds).Scale(Object, 1, k_pulseSeconds);
        m_SequenceAnimeScale.Restart();
    }
}
