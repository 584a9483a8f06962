using Ironvale.Engine.UI;
using Ironvale.Match;
using Ironvale.Profile;
using Ironvale.Profile.Catalogue;
using Ironvale.Services;

namespace Ironvale.Garage.Rewards;

/// <summary>Shows all ranks in rows, and below them a progress bar with a tick for each rank.</summary>
public sealed class UIPatentLevelDashboard : Component
{
    private const int k_columns = 6;
    private const float k_gap = 5;

    private readonly List<UIPatentLevelDashboardItem> m_marks = [];
    private LevelItemDetail[] m_levels = [];

    /// <summary>The template of a rank.</summary>
    public Template m_PrefabPatentArrow { get; set; } = null!;

    /// <summary>The template of the tick where a rank begins on the bar.</summary>
    public Template m_Tick { get; set; } = null!;

    /// <summary>The area that the ranks fill.</summary>
    public UiRect m_Ranks { get; set; } = null!;

    /// <summary>The progress bar, from 0 to 100.</summary>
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
        for (var i = 0; i < m_levels.Length; i++)
        {
            PlaceTick((float)m_levels[i].minScore / m_levels[^1].maxScore);
            m_marks.Add(PlaceMark(m_levels[i], i));
        }
        ShowScore();
    }

    // The tick is a child of the bar, so that it stays at its place in windows of any width.
    private void PlaceTick(float share)
    {
        var tick = m_Tick.Make(m_Slider.Object).Require<UiRect>();
        tick.AnchorMin = tick.AnchorMax = new Vector2(share, 0.5f);
        tick.AnchoredPosition = default;
    }

    private UIPatentLevelDashboardItem PlaceMark(LevelItemDetail level, int index)
    {
        var mark = m_PrefabPatentArrow.Make(m_Ranks.Object).Require<UIPatentLevelDashboardItem>();
        var rows = (m_levels.Length + k_columns - 1) / k_columns;
        var (row, column) = Math.DivRem(index, k_columns);
        var rect = mark.Object.Require<UiRect>();
        rect.AnchorMin = new Vector2((float)column / k_columns, 1 - (row + 1f) / rows);
        rect.AnchorMax = new Vector2((column + 1f) / k_columns, 1 - (float)row / rows);
        rect.OffsetMin = new Vector2(k_gap);
        rect.OffsetMax = new Vector2(-k_gap);
        mark.scoreLevel.Phrase = Phrase.Format("{0:n0}", level.minScore);
        mark.imgLevel.Texture = UpgradeLibrary.patents[(int)level.level - 1];
        return mark;
    }

    private void ShowScore()
    {
        var player = PlayerDataManager.Instance!;
        var most = m_levels[^1].maxScore;
        m_Slider.Value = (float)Math.Min(most, player.Score) / most * 100;
        for (var i = 0; i < m_marks.Count; i++)
        {
            m_marks[i].levelName.Text = Strings.GetPatent((int)m_levels[i].level);
            m_marks[i].Show(isReached: m_levels[i].level <= player.Level, isNow: m_levels[i].level == player.Level);
        }
    }
}
