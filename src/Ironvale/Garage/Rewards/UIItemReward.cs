using Ironvale.Engine.Graphics;
using Ironvale.Engine.Tweening;
using Ironvale.Engine.UI;
using Ironvale.Match;
using Ironvale.Profile;
using Ironvale.UI.Widgets;

namespace Ironvale.Garage.Rewards;

/// <summary>
/// The content of a closed box, which leaps out when the box is opened. The player gets the content of only one of several boxes,
/// and a light turns behind it. Then the others show what they contained.
/// </summary>
public sealed class UIItemReward : Component
{
    private const float k_hopHeight = 40;
    private const float k_hopSeconds = 0.5f;

    // The scale of rewards that the player doesn't get.
    private const float k_lostSize = 0.6f;

    // The corner radius of paint schemes' pictures. It is more than half a picture, so that they are round.
    private const float k_round = 1000;

    private static readonly Color s_lost = Color.FromRgb(0x8A96B2).WithAlpha(0.6f);

    private string m_BonusID = "";
    private Tween? m_Sequence;

    /// <summary>The picture of the closed box; null if a model of the box is shown instead.</summary>
    public Image? m_RawRewardBox { get; set; }

    public Image m_RawRewardImage { get; set; } = null!;

    /// <summary>The light that turns behind the reward.</summary>
    public SceneObject m_Splash { get; set; } = null!;

    public Label m_TextCount { get; set; } = null!;

    /// <summary>The name of the reward.</summary>
    public Label? m_TextName { get; set; }

    /// <summary>The effect of the reward that the player has got.</summary>
    public Label? m_TextNote { get; set; }

    /// <summary>The grey material for rewards that the player doesn't get.</summary>
    public Material? m_Grey { get; set; }

    public Reward? reward { get; private set; }

    /// <summary>The id of a bonus that is shown immediately, without a box.</summary>
    public string bonusID
    {
        get => m_BonusID;
        set
        {
            if (m_BonusID == value)
                return;
            m_BonusID = value;
            StopAnimation();
            ShowBonus();
        }
    }

    /// <summary>Sets the reward and hides it in the box.</summary>
    public void SetRewardItem(Reward reward)
    {
        this.reward = reward;
        m_TextCount.Object.Active = false;
        m_TextName?.Text = "";
        m_TextNote?.Text = "";
        m_RawRewardImage.Texture = DailyRewards.getRewardImage(reward);
        m_RawRewardImage.Radius = reward.type == RewardType.Skin ? k_round : 0;
        m_RawRewardImage.Object.Active = false;
        m_RawRewardBox?.Object.Active = true;
        m_Splash.Active = false;
    }

    /// <summary>Lets the reward leap out. Returns false if it is already shown.</summary>
    /// <param name="withSplash">Whether the player gets this reward. Others are small, and most of them grey.</param>
    public bool ShowReward(bool withSplash)
    {
        if (m_RawRewardImage.Object.Active)
            return false;
        m_RawRewardBox?.Object.Get<UIHighlighted>()?.RestoreColor();
        var count = reward is null ? 0 : DailyRewards.WithBoosters(reward).count;
        m_TextCount.Text = count >= 2 ? $"x{count}" : "";
        m_TextName?.Text = reward is not null ? DailyRewards.GetRewardName(reward) : "";
        m_TextNote?.Text = withSplash && reward is not null ? DailyRewards.GetRewardNote(reward) : "";
        m_RawRewardImage.Object.Active = m_TextCount.Object.Active = true;
        // Stickers and paint schemes can't be recognised without their colours.
        var isPaint = reward is { type: RewardType.Decal or RewardType.Skin };
        m_RawRewardImage.Material = withSplash || isPaint ? null : m_Grey;
        m_TextCount.Color = withSplash ? Color.White : s_lost;
        m_TextName?.Color = m_TextCount.Color;
        m_RawRewardImage.Color = isPaint ? Color.White.WithAlpha(withSplash ? 1 : s_lost.A) : m_TextCount.Color;
        m_RawRewardImage.Object.LocalScale = m_TextCount.Object.LocalScale = new Vector3(withSplash ? 1 : k_lostSize);
        Tween.Of(this)
            .Hop(m_RawRewardImage.Object, k_hopHeight, 1, k_hopSeconds)
            .Call(() => m_RawRewardBox?.Object.Active = false)
            .Play();
        m_Splash.Active = withSplash;
        if (withSplash)
            StartAnimation();
        return true;
    }

    protected override void OnEnabled() => ShowBonus();

    protected override void OnDisabled() => StopAnimation();

    private void ShowBonus()
    {
        if (m_BonusID.Length == 0)
            return;
        m_TextCount.Text = "";
        m_RawRewardImage.Texture = GameSettings.GetBonusList()?.FindByName(m_BonusID)?.imgResource;
        m_RawRewardImage.Object.Active = m_Splash.Active = true;
        m_RawRewardBox?.Object.Active = false;
        StartAnimation();
    }

    private void StartAnimation()
    {
        var picture = m_RawRewardImage.Object;
        (m_Sequence ??= Tween.Of(picture).Scale(picture, 1.07f, 0.6f).Scale(picture, 1, 0.4f).Loop()).Restart();
    }

    private void StopAnimation()
    {
        Tween.StopAll(this);
        m_Sequence?.Pause();
        m_RawRewardImage.Object.LocalScale = Vector3.One;
        m_RawRewardImage.Rect.AnchoredPosition = Vector2.Zero;
    }
}
