/*
 * Checks the tutorial's steps and where its arrows and ammunition are placed. The constructor
 * makes a canvas above the others, and AddStep puts inactive steps on it for a TutorialManager to
 * show one at a time. The placement tests need no running tutorial: they call the geometry
 * directly and compare sides, areas or positions.
 */
using Ironvale.Engine.UI;
using Ironvale.Tutorial;
using Ironvale.UI.Menus;

namespace Ironvale.Tests.UI;

public class TutorialTests : ScreenTest
{
    private static readonly Template Block = new("TestBlock", static block =>
    {
        block.Add<UiRect>();
        block.Add<Image>();
    });

    private readonly UiRect canvas;

    public TutorialTests()
    {
        // The canvas starts disabled, so that the first test can check that creating a
        // TutorialManager does not enable it.
        canvas = Ui.MakeCanvas("Tutorial", order: 1);
        canvas.Object.Require<Canvas>().Enabled = false;
    }

    /// <summary>
    /// Three steps are played in order: one lets clicks through at the garage button alone, one
    /// replaces a control by a copy, and one ends after a time.
    /// </summary>
    [Fact]
    public void Steps_open_only_their_hole_lend_a_copy_of_a_control_and_end_by_themselves()
    {
        var garage = FindShown("Garage");
        var campaign = FindShown("Campaign");
        var hole = AddStep();
        hole.m_PrefabBlockPanel = Block;
        hole.regionsItems = [new RegionItem(garage, 4)];
        var copy = AddStep();
        copy.m_PrefabBlockPanel = Block;
        copy.regionsItems = [new RegionItem(garage)];
        copy.cloneItems =
        [
            new CloneItem(campaign, step =>
            {
                var twin = step.AddButton("Twin", "Campaign", Theme.SteelButton);
                twin.Object.Add(new UIGoToPanel { m_ShowPanel = Windows.m_PlaySinglePanel });
                return twin.Rect;
            }) { m_onClickMoveNextStep = true },
        ];
        var pause = AddStep();
        pause.m_AutoNextIn = 2;
        var tutorial = canvas.Object.Add(new TutorialManager { m_Tutorial = [new tutorialItem("test", [hole, copy, pause])] });
        Assert.False(canvas.Object.Require<Canvas>().Enabled);

        tutorial.Show(0, 0);
        GameLoop.StepFor(0.1);
        // Campaign lies outside the hole, so this click must be swallowed, while Garage still
        // works.
        Click("Campaign");
        Assert.Equal("Main", CurrentPanel);
        Click("Garage");
        Assert.Equal("Garage", CurrentPanel);
        Windows.BackToMainPanel();
        GameLoop.StepFor(0.5);

        tutorial.Next();
        GameLoop.StepFor(0.1);
        Assert.Equal([copy], Shown());
        // The real button is hidden while its copy stands in the same place. The click below
        // therefore hits the twin, which opens the campaign and moves the tutorial on.
        Assert.All(campaign.Object.GetAllInTree<UiRect>(), static part => Assert.True(part.IsHidden));
        Click(campaign.ScreenArea.Centre);
        Assert.Equal("Campaign", CurrentPanel);
        // The main panel has been left, so inactive parts must be searched too. A part that stayed
        // hidden would be missing on the return.
        Assert.All(campaign.Object.GetAllInTree<UiRect>(includeInactive: true), static part => Assert.False(part.IsHidden));
        Assert.Empty(copy.instClone);

        Assert.True(pause.Object.ActiveInTree);
        // The pause lasts 2 seconds: after 1.8 it still runs, after 2.1 it is over.
        GameLoop.StepFor(1.8);
        Assert.False(tutorial.IsEnd);
        GameLoop.StepFor(0.3);
        Assert.True(tutorial.IsEnd);

        // A tutorial can begin again at any step and skip some.
        tutorial.Show(0, 1);
        // Starting again must close the step that was open, and MoveBy(2) must pass the copy
        // without leaving it active.
        tutorial.Show(0, 0);
        Assert.Equal([hole], Shown());
        tutorial.MoveBy(2);
        Assert.Equal([pause], Shown());
        Assert.Empty(Complaints);

        IEnumerable<UITutorial> Shown() => new[] { hole, copy, pause }.Where(static step => step.Object.Active);
    }

    /// <summary>
    /// Each side covers about a quarter turn around 0, 90, 180 and 270, and negative angles wrap,
    /// so -20 counts as 340. The change from left to bottom lies between 300 and 316.
    /// </summary>
    [Theory]
    [InlineData(0, AlingEnhum.bottom)]
    [InlineData(-20, AlingEnhum.bottom)]
    [InlineData(90, AlingEnhum.rigth)]
    [InlineData(200, AlingEnhum.top)]
    [InlineData(300, AlingEnhum.left)]
    [InlineData(316, AlingEnhum.bottom)]
    public void An_arrow_sits_on_the_inner_side_of_a_pointer_at_the_edge(float angle, AlingEnhum side) =>
        Assert.Equal(side, tutorialMove4.SideOf(angle, AlingEnhum.top));

    /// <summary>
    /// The targets touch or cross the edge of a screen of 1280 by 720: at y = 10 a target of 30
    /// reaches from -5 to 25. An arrow of 64 must still fit wholly on the screen.
    /// </summary>
    [Theory]
    [InlineData(1265, 20, AlingEnhum.top)]
    [InlineData(700, 10, AlingEnhum.left)]
    [InlineData(15, 400, AlingEnhum.bottom)]
    [InlineData(600, 710, AlingEnhum.rigth)]
    public void An_arrow_to_a_target_at_the_edge_is_whole_and_beside_it(float x, float y, AlingEnhum side)
    {
        var arrow = canvas.Add("Arrow").At(Align.Centre, 0, 0, 64, 64);
        var target = new Rect(x - 15, y - 15, 30, 30);
        UITutorialArrow.SetPosition(arrow, canvas.Object.Require<Canvas>(), target, side);
        var area = arrow.GetScreenRect();
        Assert.True(area.X > -0.1f && area.Y > -0.1f && area.MaxX < 1280.1f && area.MaxY < 720.1f, $"{area}");
        Assert.True(Vector2.Distance(area.Centre, target.Centre) < 64, $"{area}");
        // The target is made smaller by 1, so an arrow that just touches it passes.
        Assert.False(area.Overlaps(target.AddPadding(-1)), $"{area} lies on {target}.");
    }

    [Fact]
    public void An_arrow_to_a_touch_control_lies_on_no_other_one()
    {
        TouchControl.AreEnabled = true;
        var controls = Ui.MakeCanvas("Controls", order: 0);
        // The controls are 70 apart and 60 wide, which leaves a gap of 10, too narrow for an arrow
        // of 64.
        var swap = controls.Add("Swap").At(Align.Centre, 0, 70, 60, 60);
        var mine = controls.Add("Mine").At(Align.Centre, 0, 0, 60, 60);
        swap.Object.Add<TouchButton>();
        mine.Object.Add<TouchButton>();
        var arrow = canvas.Add("Arrow").At(Align.Centre, 0, 0, 64, 64);
        UITutorialArrow.SetPosition(arrow, canvas.Object.Require<Canvas>(), mine.GetScreenRect(), AlingEnhum.top);
        Assert.False(arrow.GetScreenRect().Overlaps(swap.GetScreenRect()));
        Assert.Equal(0, arrow.Angle);

        // Between controls on all sides there is no room for an arrow.
        var pointer = arrow.Object.Add(new UITutorialArrow { m_image = arrow.Add("Image").Object.Add<Image>() });
        pointer.SetPostionJump(mine);
        Assert.True(pointer.m_image.Enabled);
        foreach (var (x, y) in ((int, int)[])[(-70, 0), (70, 0), (0, -70)])
            controls.Add("Other").At(Align.Centre, x, y, 60, 60).Object.Add<TouchButton>();
        // The same pointer was visible a moment ago, so it must be able to hide its image when its
        // surroundings fill up.
        pointer.SetPostionJump(mine);
        Assert.False(pointer.m_image.Enabled);
    }

    /// <summary>
    /// At a distance of 20 the place is the middle, 10 towards the enemy. At 5, or at 60, which is
    /// beyond the limit of 50, it is 10 on the side away from the enemy.
    /// </summary>
    [Theory]
    [InlineData(20, 10)]
    [InlineData(5, -10)]
    [InlineData(60, -10)]
    public void Ammunition_lies_between_the_tanks_unless_they_are_close_or_far_apart(float enemy, float expected)
    {
        var own = new Vector3(30, 0, 0);
        var place = tutorialMove8.PlaceFor(own, own + new Vector3(enemy, 0, 0), mostDistance: 50);
        Assert.Equal(expected, place.X - own.X, 0.01f);
    }

    /// <summary>
    /// The step is inactive before it gets its UITutorial, so it stays out of sight until the
    /// manager shows it.
    /// </summary>
    private UITutorial AddStep()
    {
        var step = canvas.Add("Step");
        step.Object.Active = false;
        return step.Object.Add(new UITutorial { canvasRef = canvas.Object.Require<Canvas>() });
    }
}
