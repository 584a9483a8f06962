/*
 * Two pictures of a match's first moments, which differ only in their time; both are due before
 * BattleWithBots gets as far as calling Continue.
 */
namespace Ironvale.Gallery.Exhibits.Panels;

/// <summary>The battlefield appears behind the loading cover.</summary>
public sealed class BattleOpening : BattleWithBots
{
    public override string About => "the first look at the battlefield, while its cover disappears";

    public override float SecondsBeforePicture => 1.75f;
}

public sealed class BattleLoading : BattleWithBots
{
    public override string About => "how to drive, shown until a match begins";

    public override float SecondsBeforePicture => 1.2f;
}
