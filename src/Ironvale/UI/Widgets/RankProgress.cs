using Ironvale.Engine.UI;
using Ironvale.Match;
using Ironvale.Profile.Catalogue;

namespace Ironvale.UI.Widgets;

/// <summary>Shows the progress from a rank to the next one, with both badges and a bar between them.</summary>
public sealed class RankProgress : Component
{
    private const float k_countSeconds = 2;

    public Image m_ImgCurrentLevel { get; set; } = null!;

    public Image m_ImgNextLevel { get; set; } = null!;

    public Label? m_CurrentLevelName { get; set; }

    public Label? m_NextLevelName { get; set; }

    public Label? m_CurrentScoreLevel { get; set; }

    public Label? m_NextScoreLevel { get; set; }

    /// <summary>The bar, from 0 to 100.</summary>
    public Slider m_SliderPercentNextLevel { get; set; } = null!;

    public Label m_PercentNextLevel { get; set; } = null!;

    /// <summary>
    /// The points that are missing for the next rank. If the player has just reached a rank, or has the highest one, the name of
    /// that rank.
    /// </summary>
    public Label? m_ToNextLevel { get; set; }

    /// <summary>
    /// A second bar over the first one, with the progress before the gain. The part of the first bar that stays visible is the
    /// gain.
    /// </summary>
    public Slider? m_Before { get; set; }

    /// <summary>Shows how the score has grown. If the player has reached a new rank, the bar of the old one is filled.</summary>
    /// <param name="before">The player's earlier score.</param>
    /// <param name="after">The player's present score.</param>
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
            to = ScoreManager.CalcLevel(after) == level ? 100 - left : 100;
        }
        ScoreManager.ToNextLevel(after, out _, out var missing, out _);
        m_ToNextLevel?.Phrase = ScoreManager.CalcLevel(after) > level || missing == 0
            ? Strings.GetPatent(following)
            : Phrase.Of("LevelEndPlayer.toNextRank", missing);
        m_Before?.Value = from;
        m_SliderPercentNextLevel.Value = from;
        (m_PercentNextLevel.Object.Get<NumberDisplay>() ?? m_PercentNextLevel.Object.Add<NumberDisplay>()).SetTargetValue(
            from, to, "{0:n2}%", k_countSeconds, onUpdate: (shown, _) => m_SliderPercentNextLevel.Value = shown);
    }
}
