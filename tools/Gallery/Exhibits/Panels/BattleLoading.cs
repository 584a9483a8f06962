namespace Ironvale.Gallery.Exhibits.Panels;

public sealed class BattleLoading : BattleWithBots
{
    public override string About => "how to drive, shown until a match begins";

    public override float SecondsBeforePicture => 1.2f;
}
