using Ironvale.Engine.UI;
using Ironvale.Match;
using Ironvale.Profile.Catalogue;

namespace Ironvale.UI.Widgets;

/// <summary>The way from a rank to the next one: two badges, the bar between them, and how far one has come.</summary>
public sealed class RankProgress : Component
{
    private const float k_countSeconds = 2;

    public Image m_ImgCurrentLevel { get; set; } = null!;

    public Image m_ImgNextLevel { get; set; } = null!;

    public Label? m_CurrentLevelName { get; set; }

    public Label? m_NextLevelName { get; set; }

    public Label? m_CurrentScoreLevel { get; set; }

    public Label? m_NextScoreLevel { get; set; }

    /// <summary>From 0 to 100.</summary>
    public Slider m_SliderPercentNextLevel { get; set; } = null!;

    public Label m_PercentNextLevel { get; set; } = null!;

    /// <summary>Shows what a match has added. A new rank fills the bar of the old one.</summary>
    /// <param name="before">The score that the player had.</param>
    /// <param name="after">The score that the player has.</param>
    public void LoadLevels(uint before, uint after)
    {
        ScoreManager.ToNextLevel(before, out var remaining, out _, out var next);
        var level = ScoreManager.CalcLevel(before);
        var following = Math.Min(level + 1, UpgradeLibrary.patents.Count);
        m_ImgCurrentLevel.Texture = UpgradeLibrary.patents.ElementAtOrDefault(level - 1);
        m_ImgNextLevel.Texture = UpgradeLibrary.patents.ElementAtOrDefault(following - 1);
        m_CurrentLevelName?.Text = Strings.GetPatent(level);
        m_NextLevelName?.Text = Strings.GetPatent(following);
        m_CurrentScoreLevel?.Text = Strings.FormatWithCulture("{0:n0}", before);
        m_NextScoreLevel?.Text = Strings.FormatWithCulture("{0:n0}", next);
        var from = 100 - remaining;
        var to = from;
        if (before < after)
        {
            ScoreManager.ToNextLevel(after, out var left, out _, out _);
            to = left < remaining ? 100 - left : 100;
        }
        m_SliderPercentNextLevel.Value = from;
        (m_PercentNextLevel.Object.Get<NumberDisplay>() ?? m_PercentNextLevel.Object.Add<NumberDisplay>()).SetTargetValue(
            from, to, "{0:n2}%", k_countSeconds, onUpdate: (shown, _) => m_SliderPercentNextLevel.Value = shown);
    }
}
