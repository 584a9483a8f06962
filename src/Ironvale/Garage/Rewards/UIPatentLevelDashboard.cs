using Ironvale.Engine.UI;
using Ironvale.Match;
using Ironvale.Profile;
using Ironvale.Profile.Catalogue;
using Ironvale.Services;

namespace Ironvale.Garage.Rewards;

/// <summary>One bar over the whole career, with a mark for each rank.</summary>
public sealed class UIPatentLevelDashboard : Component
{
    // Low ranks lie so close that only a stair of six leaves room for their names.
    private const float k_height = 10;
    private const float k_step = 74;
    private const int k_rows = 6;

    private LevelItemDetail[] m_levels = [];

    public Template m_PrefabPatentArrow { get; set; } = null!;

    /// <summary>From 0 to 100.</summary>
    public Slider m_Slider { get; set; } = null!;

    protected override void OnEnabled()
    {
        AnalyticsManager.ScreenVisit("PatentLevelDashboard");
        if (m_levels.Length > 0)
            ShowScore();
    }

    protected override void OnFirstFrame()
    {
        m_levels = ScoreManager.getScoreLevels();
        ShowScore();
        var bar = m_Slider.Rect;
        for (var i = 0; i < m_levels.Length; i++)
        {
            var level = m_levels[i];
            var mark = m_PrefabPatentArrow.Original.Copy(bar.Object).Require<UIPatentLevelDashboardItem>();
            var rect = mark.Object.Require<UiRect>();
            // On the bar itself, so that it stays there in windows of any width.
            rect.AnchorMin = rect.AnchorMax = new Vector2((float)level.minScore / m_levels[^1].maxScore, 1);
            rect.AnchoredPosition = new Vector2(0, k_height + i % k_rows * k_step);
            mark.levelName.Text = Strings.GetPatent((int)level.level);
            mark.scoreLevel.Phrase = Phrase.Format("{0:n0}", level.minScore);
            mark.imgLevel.Texture = UpgradeLibrary.patents[(int)level.level - 1];
        }
    }

    private void ShowScore()
    {
        var most = m_levels[^1].maxScore;
        m_Slider.Value = (float)Math.Min(most, PlayerDataManager.Instance!.Score) / most * 100;
    }
}
