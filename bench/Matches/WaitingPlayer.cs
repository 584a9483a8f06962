using Ironvale.Match;

namespace Ironvale.Bench.Matches;

/// <summary>
/// A scripted player who does nothing. The call of SetDefaults doesn't move the tank, but counts as input, which ends the
/// opening view of a campaign level.
/// </summary>
internal sealed class WaitingPlayer : PadPlayer
{
    protected override void Play(TankManager own) => own.m_PlayMove!.SetDefaults();
}
