/*
 * Checks how places on the screen are shared out by importance, distance and order of arrival. A
 * place is claimed with Take and given up with Leave, while IsFree and FindFree ask on behalf of
 * another place.
 */
using Ironvale.Engine.UI;
using Ironvale.UI.Hud;

namespace Ironvale.Tests.UI;

/// <summary>Who gives way to whom among the things that lie over a battle.</summary>
public class ScreenPlaceTests : GameTest
{
    private static readonly Rect Middle = new(600, 300, 100, 20);

    [Theory]
    [InlineData(OverBattle.News, 0, false)]
    [InlineData(OverBattle.Name, 5, false)]
    [InlineData(OverBattle.Name, 10, false)]
    [InlineData(OverBattle.Name, 20, true)]
    [InlineData(OverBattle.Advice, 0, true)]
    public void A_name_ten_metres_away_is_shown_unless_something_more_important_or_nearer_is_there(
        OverBattle other, float away, bool isShown)
    {
        new ScreenPlace(other) { Away = away }.Take(Middle);
        var name = new ScreenPlace(OverBattle.Name) { Away = 10 };
        // The taken area reaches from X 600 to 700. A start at 650 overlaps half of it, while a
        // start at 700 merely touches its edge and counts as free. At an equal distance of 10 the
        // earlier name wins.
        Assert.Equal(isShown, name.IsFree(Middle with { X = 650 }));
        Assert.True(name.IsFree(Middle with { X = 700 }));
    }

    [Fact]
    public void Of_two_equal_things_the_one_that_was_there_first_stays_until_it_leaves()
    {
        var (first, second) = (new ScreenPlace(OverBattle.Name), new ScreenPlace(OverBattle.Name));
        first.Take(Middle);
        second.Take(Middle);
        Assert.Equal((true, false), (first.IsFree(Middle), second.IsFree(Middle)));
        first.Leave();
        Assert.True(second.IsFree(Middle));
    }

    /// <summary>The score lies at the upper edge, and the player's own values directly below it.</summary>
    [Fact]
    public void An_arrow_that_is_moved_out_of_one_part_of_the_display_does_not_end_on_the_next()
    {
        new ScreenPlace(OverBattle.Display).Take(new Rect(0, 600, 300, 60));
        new ScreenPlace(OverBattle.Display).Take(new Rect(0, 660, 300, 60));
        // The arrow lies in the upper area. Directly below that, at Y 630, it would lie in the
        // other one, so it has to go on to 600 - 30 = 570.
        var free = new ScreenPlace(OverBattle.EdgeArrow).FindFree(new Rect(20, 690, 30, 30));
        Assert.Equal(new Rect(20, 570, 30, 30), free);
    }
}
