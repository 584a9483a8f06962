/*
 * Taps Escape in the running match, which brings up the pause panel.
 */
using Ironvale.Engine.Input;

namespace Ironvale.Gallery.Exhibits.Panels;

public sealed class BattlePaused : BattleWithBots
{
    public override string About => "the pause panel over a match";

    protected override void Continue() => InputFeed.Tap(Key.Escape);
}
