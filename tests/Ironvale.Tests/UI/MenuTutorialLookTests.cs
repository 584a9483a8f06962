/*
 * Checks where the parts of the tutorial land on the screen, by comparing rectangles while game
 * time passes. The base class has already skipped the training, so a test starts at the gift. Two
 * tests press Enter until the tutorial is over and measure what appears on the way; the other two
 * use Walk to reach one step in the garage. The tests advance GameLoop themselves before they
 * measure a change.
 */
using Ironvale.Engine.Graphics;
using Ironvale.Engine.Input;
using Ironvale.Engine.Localisation;
using Ironvale.Engine.UI;
using Ironvale.Garage;
using Ironvale.Tutorial;

namespace Ironvale.Tests.UI;

/// <summary>Tests the look of the menu tutorial: its cards, which are boxes with text, its arrows and its frames.</summary>
public class MenuTutorialLookTests : MenuTutorialTest
{
    [Theory]
    [InlineData("en", 1024, 768)]
    [InlineData("pt", 1024, 768)]
    [InlineData("pt", 2560, 1080)]
    public void Cards_are_whole_and_cover_no_button_that_the_player_needs(string language, int width, int height)
    {
        Texts.Choose(Texts.Find(language)!);
        Window.Resize(width, height);
        var screen = new Rect(0, 0, width, height);
        var seen = 0;
        for (var presses = 0; Player.ShowInitialTutorial; presses++)
        {
            GameLoop.StepFor(1);
            if (Tutorial.m_tutorialManager.Shown is { } step && Tutorial.IsShown)
            {
                var card = step.Object.Find("Card")!.Require<UiRect>().ScreenArea;
                // Two opposite corners inside the screen are enough, because both areas are
                // upright rectangles.
                var isWhole = screen.Contains(card.Position) && screen.Contains(card.Position + card.Size);
                Assert.True(isWhole, $"{step.Name} is cut off.");
                Assert.All(step.instClone, copy => Assert.False(
                    copy.Require<UiRect>().ScreenArea.Overlaps(card), $"{step.Name} covers its button."));
                seen++;
            }
            Tap(Key.Enter);
        }
        // Without a minimum the test would also pass if no card ever appeared.
        Assert.True(seen > 6);
    }

    [Fact]
    public void Arrows_never_cover_their_target_while_they_hop()
    {
        var seen = new HashSet<string>();
        while (Player.ShowInitialTutorial)
        {
            // The arrow moves, so its place is checked in 60 successive frames and not just once.
            for (var frame = 0; frame < 60; frame++)
            {
                GameLoop.Step();
                foreach (var arrow in Tutorial.m_tutorialManager.Object.GetAllInTree<UITutorialArrow>())
                {
                    if (!arrow.m_image.Enabled || arrow.rectTransformLink is not { } target)
                        continue;
                    seen.Add(target.Object.Name);
                    Assert.False(
                        arrow.m_image.Rect.ScreenArea.Overlaps(target.ScreenArea.AddPadding(-1)),
                        $"{Shown}: the arrow lies on {target.Object.Name}.");
                }
            }
            Tap(Key.Enter);
        }
        Assert.True(seen.Count > 4, string.Join(", ", seen));
    }

    [Fact]
    public void Only_the_card_speaks_about_the_item_that_the_player_chooses()
    {
        Walk(4);
        Click("INC_Mine");
        GameLoop.StepFor(0.5);
        Assert.Equal("", Windows.m_UpgradePanel!.Object.Require<UIUpgradePanel>().m_aboutItem.Text);
    }

    [Fact]
    public void A_frame_surrounds_the_button_to_press_even_when_that_grows()
    {
        Walk(3);
        var button = Windows.m_UpgradePanel!.Object.Require<UIUpgradePanel>().m_bb_select;
        Assert.True(IsFramed(button));
        // Widens the button by 80 after it was framed, so the frame has to follow the new size.
        button.Rect.AtLeast(button.Rect.Width + 80, 0);
        GameLoop.StepFor(0.5);
        Assert.True(IsFramed(button));
        var copy = Tutorial.m_tutorialManager.Shown!.instClone[0].Require<Button>();
        Assert.Equal(button.Rect.ScreenArea.Width, copy.Rect.ScreenArea.Width, 0.5f);
        // The frame depends on the tutorial's copy of the button, so disabling the copy takes the
        // frame away.
        copy.Interactable = false;
        GameLoop.StepFor(0.1);
        Assert.False(IsFramed(button));

        // A frame belongs to a button if their centres lie less than 1 apart and it is 16 wider,
        // give or take 1: a button of 200 needs a frame between 215 and 217.
        bool IsFramed(Button what) => Tutorial.m_tutorialManager.Shown!.Object
            .GetAllInTree<Panel>()
            .Where(static panel => panel.Name.StartsWith("LessonFrame", StringComparison.Ordinal))
            .Select(static frame => frame.Rect.ScreenArea)
            .Any(frame => Vector2.Distance(frame.Centre, what.Rect.ScreenArea.Centre) < 1
                && MathF.Abs(frame.Width - 16 - what.Rect.ScreenArea.Width) < 1);
    }
}
