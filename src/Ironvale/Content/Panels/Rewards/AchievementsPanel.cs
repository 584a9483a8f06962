/*
 * Fills the existing achievements panel with a titled dialog and a scrolling grid. The grid stays
 * empty here: UIAchievements receives it together with the Badge template, whose copies carry a
 * UIAchievement with references to their own controls.
 */
using Ironvale.Content.Panels.Parts;
using Ironvale.Engine.UI;
using Ironvale.Garage.Rewards;
using Ironvale.UI.Framework;

namespace Ironvale.Content.Panels.Rewards;

/// <summary>The badges of all achievements. <see cref="UIAchievements"/> is the behaviour.</summary>
internal static class AchievementsPanel
{
    private const float Height = 92;

    /// <summary>
    /// Used for the badge itself and for the cells of the grid, which must agree, or badges would
    /// overlap or leave gaps.
    /// </summary>
    private static readonly Vector2 Size = new(258, Height);

    private static readonly PanelStyle Reached = new(
        Theme.Accent.WithAlpha(0.2f), Theme.Accent.WithAlpha(0.08f), Theme.SmallRadius, Border: Theme.Accent.WithAlpha(0.85f),
        BorderWidth: 1.5f);

    private static readonly Template Badge = new("Achievement", static badge =>
    {
        var cell = badge.Add<UiRect>();
        cell.Size = Size;
        badge.Add(new Panel { Style = Theme.Well, TakesPointer = false });
        // A separate panel over the normal ground, so that the behaviour can mark a badge as
        // reached without changing its style.
        var reached = cell.AddPanel("Reached", Reached);
        reached.TakesPointer = false;
        var picture = cell.AddImage("Picture");
        picture.KeepsAspect = true;
        picture.TakesPointer = false;
        picture.Rect.At(Align.Left, 12, 0, 56, 56);
        // The bar below the text has its own room, so that the texts of all badges are at the same height.
        var goal = cell.AddLabel("Goal", "", Theme.Strong with { Size = 15 }, Align.Left);
        goal.Wrap = true;
        // Leaves the text 258 - 80 - 10 = 168 units of width and 92 - 8 - 26 = 58 of height.
        goal.Rect.Fill(new Edges(80, 8, 10, 26));
        var way = cell.AddBar("Way");
        // The bar spans 80 to 184 from the left, and the steps beside it start at 258 - 10 - 60 =
        // 188, so a wider bar would run into them.
        way.Rect.At(Align.BottomLeft, 80, 10, 104, 6);
        var steps = cell.AddLabel("Steps", "", Theme.Note, Align.Right);
        steps.Rect.At(Align.BottomRight, 10, 4, 60, 18);
        badge.Add(new UIAchievement { m_Picture = picture, m_Goal = goal, m_Way = way, m_Steps = steps, m_Reached = reached });
    });

    public static void Fill(WindowsManager windows)
    {
        var panel = windows.m_AchievementsPanel!;
        var card = panel.AddLargeDialog(windows);
        card.AddDialogTitle(Phrase.Of("UserPanel.bb_achievement"));
        var scroll = card.AddScrollView("Badges");
        scroll.Object.Require<UiRect>().Fill(LargeDialog.Frame);
        var grid = scroll.Content!.AddGrid("Grid", Size, spacing: 12);
        panel.Object.Add(new UIAchievements { m_ScrollRect = scroll, m_Badges = grid.Rect, m_BadgePrefab = Badge });
    }
}
