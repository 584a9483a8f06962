using Ironvale.Engine.Graphics;
using Ironvale.Engine.UI;
using Ironvale.Match.Objectives;
using Ironvale.Profile;

namespace Ironvale.UI.Hud;

/// <summary>One objective of a level: its text, and a star that is bright after it was achieved.</summary>
public sealed class ObjectiveUI : Component
{
    private static readonly Color s_dark = Color.FromRgb(0x8A96B2);

    // The colour of large stars that aren't won. It is slightly transparent, so that they don't hide the battlefield.
    private static readonly Color s_missing = Color.FromRgb(0x66728F).WithAlpha(0.88f);

    // The colour of large stars that only an earlier play has won.
    private static readonly Color s_earlier = Color.White.WithAlpha(0.4f);

    // The text's own colour, which it has unless the star was missed.
    private Color? m_bright;

    static ObjectiveUI() => Grey.Properties.Set("_EffectAmount", 1);

    /// <summary>The grey material for things that weren't achieved.</summary>
    public static Material Grey { get; } = new("grey star");

    public Label? m_SummaryText { get; set; }

    public Image? m_AchievedImage { get; set; }

    /// <summary>The coins that the objective pays; hidden until <see cref="ShowCoins"/> is called.</summary>
    public Label? m_Coins { get; set; }

    /// <summary>A larger copy of the star at another place.</summary>
    public Image? m_LargeImage { get; set; }

    /// <param name="objective">The objective to show.</param>
    /// <param name="useSummary">Whether to show the short text instead of the full one.</param>
    /// <param name="isMissed">
    /// Whether the play that has just ended didn't earn the star. If the player already has the star, the text then says that it
    /// was earned earlier.
    /// </param>
    /// <param name="goal">A text to show instead of the objective's own one.</param>
    public void Setup(Objective objective, bool useSummary, bool isMissed = false, string? goal = null)
    {
        var text = goal ?? (useSummary ? objective.objectiveSummary : objective.objectiveDescription);
        var isOwned = objective.lockState == LockState.PreviouslyUnlocked;
        m_SummaryText?.Text = isOwned && isMissed ? Strings.GetValue("LevelEndPlayer.earlier", text) : text;
        m_bright ??= m_SummaryText?.Color;
        m_SummaryText?.Color = isMissed ? s_dark : m_bright!.Value;
        Paint(isOwned);
        if (isOwned && isMissed)
            m_LargeImage?.Color = s_earlier;
    }

    /// <summary>Shows the coins of the objective's reward if it pays them.</summary>
    public void ShowCoins(Objective objective, bool pays) => ShowCoins(pays ? DailyRewards.CoinsOf(objective.reward) : 0);

    public void ShowCoins(int coins)
    {
        m_Coins?.Object.Active = coins > 0;
        m_Coins?.Phrase = Phrase.Of("Geral.Price", coins);
    }

    /// <summary>Shows the objective as achieved.</summary>
    public void ClearMaterial() => Paint(isAchieved: true);

    private void Paint(bool isAchieved)
    {
        Paint(m_AchievedImage, isAchieved, s_dark);
        Paint(m_LargeImage, isAchieved, s_missing);
    }

    private static void Paint(Image? star, bool isAchieved, Color missing)
    {
        star?.Color = isAchieved ? Color.White : missing;
        star?.Material = isAchieved ? null : Grey;
    }

    // The large star isn't a child of this object, so it is switched separately.
    protected override void OnEnabled() => m_LargeImage?.Object.Active = true;

    protected override void OnDisabled() => m_LargeImage?.Object.Active = false;
}
