/*
 * Builds the plate that shows a level's objectives and hands its widgets to the component that
 * drives them. The plate holds two versions of the same information at the same spot: a full
 * column with goal, current task and stars, and a one-line brief row. AddMission creates the full
 * version, AddBrief fills the remaining fields of the same UIMission, and FoldingPlate receives a
 * group for each version. The texts start empty and the plate starts inactive, so nothing is
 * readable until a component fills them in and turns the plate on.
 */
using Ironvale.Engine.UI;
using Ironvale.UI.Hud;

namespace Ironvale.Content.Panels.Campaign;

/// <summary>
/// The objectives of a level, at the top of the match's display. The behaviour is in <see cref="UIMission"/> and
/// <see cref="FoldingPlate"/>.
/// </summary>
internal static class MissionPlate
{
    /// <summary>
    /// Sets the length of both m_Stars and m_Marks, so that an index means the same star in the
    /// full and the brief version.
    /// </summary>
    private const int Stars = 3;

    private static readonly TextLook Small = Theme.Strong with { Size = 15 };

    public static UiRect AddMission(this UiRect panel, UiRect neighbour)
    {
        var plate = panel.Add("Mission").At(Align.Top, 0, MatchDisplay.Top, 360, 72);
        plate.Object.Add(new Panel { Style = Theme.Glass, TakesPointer = false });
        plate.Object.Add<UiGroup>();
        plate.Object.Add(new FadesOverTank { m_WaitsForOpening = true });
        var whole = plate.AddColumn("Whole", 4, new Edges(18, 9));
        whole.FitsWidth = whole.FitsHeight = true;
        whole.Align = Align.Top;
        whole.Stretches = false;
        whole.Rect.At(Align.Top, 0, 0, 360, 72);
        var goal = whole.Rect.AddRow("Aim", 12);
        goal.Rect.AddIcon("Icon", Icons.Bullseye, 18, Theme.Accent);
        var mission = new UIMission
        {
            m_Plate = plate,
            m_Neighbour = neighbour,
            m_Goal = goal.Rect.AddLabel("Goal", "", Theme.Heading),
            m_WonStar = StarPicture.Small,
            m_OpenStar = StarPicture.Open,
            m_LostStar = StarPicture.Lost,
            m_KeptStar = StarPicture.Kept,
        };
        // The two labels join the row after the goal's label, which the initializer above has
        // already added.
        mission.m_GoalProgress = goal.Rect.AddLabel("Progress", "", Theme.Heading with { Colour = Theme.Accent });
        mission.m_WayLeft = goal.Rect.AddLabel("WayLeft", "", Theme.Heading with { Colour = Theme.Accent });
        var now = whole.Rect.AddRow("Now", 10);
        mission.m_Task = now.Rect.AddLabel("Task", "", Theme.Strong with { Colour = Theme.Accent });
        mission.m_Progress = now.Rect.AddLabel("Progress", "", Theme.Heading with { Colour = Theme.Accent });
        var stars = whole.Rect.AddRow("Stars", 18);
        mission.m_Stars = [.. Enumerable.Range(0, Stars).Select(_ => AddStar(stars.Rect))];
        // Has to run after the UIMission exists, because it writes to its fields, and before the
        // two loops below: the first reads m_BriefProgress, and the second gives an edge to the
        // labels found in the tree.
        var brief = AddBrief(plate, mission);
        // Progress grows for a moment when it changes. It does so away from the text before it.
        foreach (var progress in (Label[])[mission.m_GoalProgress, mission.m_Progress, mission.m_BriefProgress])
            progress.Rect.Pivot = new Vector2(0, 0.5f);
        mission.m_Folding = plate.Object.Add(new FoldingPlate
        {
            m_Whole = whole.Object.Add<UiGroup>(),
            m_Brief = brief.Object.Add<UiGroup>(),
        });
        // Keeps the texts readable while the plate is transparent.
        foreach (var text in plate.Object.GetAllInTree<Label>(includeInactive: true))
            text.AddEdge();
        plate.Object.Active = false;
        // The component sits on the panel and not on the plate, so turning the plate off doesn't
        // turn off the component with it.
        panel.Object.Add(mission);
        return plate;
    }

    /// <summary>Adds the line that the plate shows while nothing changes.</summary>
    private static RowLayout AddBrief(UiRect plate, UIMission mission)
    {
        var brief = plate.AddRow("Brief", 8, new Edges(12, 5));
        brief.FitsWidth = brief.FitsHeight = true;
        brief.Stretches = false;
        // Same anchor and zero offset as the full column, so the two versions overlap at the top
        // edge.
        brief.Rect.At(Align.Top, 0, 0, 200, MatchDisplay.LineHeight);
        mission.m_BriefTask = brief.Rect.AddLabel("Task", "", Small);
        mission.m_BriefProgress = brief.Rect.AddLabel("Progress", "", Small with { Colour = Theme.Accent });
        mission.m_BriefWayLeft = brief.Rect.AddLabel("WayLeft", "", Small with { Colour = Theme.Accent });
        mission.m_Marks = [.. Enumerable.Range(0, Stars).Select(_ => AddStar(brief.Rect))];
        return brief;
    }

    /// <summary>
    /// Makes one star with its text, for either version. The small golden picture is only the
    /// initial one; UIMission holds the open, lost and kept pictures to swap in.
    /// </summary>
    private static ObjectiveUI AddStar(UiRect stars)
    {
        var row = stars.AddRow("Star", 6);
        row.Stretches = false;
        var star = row.Rect.AddImage("Picture", StarPicture.Small);
        star.TakesPointer = false;
        star.Rect.AtLeast(18, 18);
        var text = row.Rect.AddLabel("Text", "", Theme.Note with { Colour = Theme.SoftText });
        return row.Object.Add(new ObjectiveUI { m_AchievedImage = star, m_SummaryText = text });
    }
}
