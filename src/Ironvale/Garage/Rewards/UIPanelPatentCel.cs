using Ironvale.Engine.UI;
using Ironvale.Match;
using Ironvale.Profile;
using Ironvale.Profile.Catalogue;
using Ironvale.UI.Widgets;

namespace Ironvale.Garage.Rewards;

/// <summary>The card of a rank, with the player's progress to the next one.</summary>
public sealed class UIPanelPatentCel : CarouselCell<LevelItemDetail, KvoGlideContext>
{
    // The opacity that a card would lose at a distance of one view width from the middle.
    private const float k_fade = 1.6f;

    private UiRect? m_transform;
    private UiRect? m_transformParent;

    public Label m_CurrentLevelName { get; set; } = null!;

    public Label m_CurrentScoreLevel { get; set; } = null!;

    public Image m_ImgCurrentLevel { get; set; } = null!;

    public Label m_NextLevelName { get; set; } = null!;

    public Label m_NextScoreLevel { get; set; } = null!;

    public Image m_ImgNextLevel { get; set; } = null!;

    public Label m_PercentNextLevel { get; set; } = null!;

    /// <summary>The progress bar, from 0 to 100.</summary>
    public Slider m_SliderPercentNextLevel { get; set; } = null!;

    /// <summary>What the next rank brings.</summary>
    public Label m_Gains { get; set; } = null!;

    public UiGroup? m_Group { get; set; }

    public override void UpdateContent(LevelItemDetail item) => Show(item, PlayerDataManager.Instance!.Score);

    public override void UpdatePosition(float position)
    {
        if (m_transform is null)
        {
            m_transform = Object.Require<UiRect>();
            m_transform.Pivot = new Vector2(0.5f);
            m_transformParent = Object.Parent!.Require<UiRect>();
        }
        m_transform.AnchoredPosition = m_transform.AnchoredPosition with { X = m_transformParent!.Width * position };
        m_Group?.Alpha = 1 - k_fade * MathF.Min(0.35f, MathF.Abs(position - 0.5f));
    }

    private void Show(LevelItemDetail rank, uint score)
    {
        var isHere = score >= rank.minScore && score <= rank.maxScore;
        // The bar is full for ranks that the player has passed, and for the last rank, which has no next one.
        var percent = score < rank.minScore ? 0
            : isHere && rank.maxScore > rank.minScore
                ? (float)(score - rank.minScore) / (rank.maxScore - rank.minScore) * 100
                : 100;
        var level = (int)rank.level;
        var next = Math.Min(level + 1, UpgradeLibrary.patents.Count);
        m_CurrentLevelName.Text = Strings.GetPatent(level);
        m_CurrentScoreLevel.Phrase = Phrase.Format("{0:n0}", isHere ? score : rank.minScore);
        m_ImgCurrentLevel.Texture = UpgradeLibrary.patents[level - 1];
        m_NextLevelName.Text = Strings.GetPatent(next);
        m_NextScoreLevel.Phrase = Phrase.Format("{0:n0}", rank.maxScore);
        m_ImgNextLevel.Texture = UpgradeLibrary.patents[next - 1];
        m_SliderPercentNextLevel.Value = percent;
        m_PercentNextLevel.Phrase = Phrase.Format("{0:n2}%", percent);
        m_Gains.Text = next == level ? "" : string.Join('\n',
        [
            Strings.GetValue("CareerPanel.tx_coins", Strings.GetPatent(next), ScoreManager.CalcAwardCoinsChangeLevel(next)),
            .. RankGoods.Describe(next),
        ]);
    }
}
