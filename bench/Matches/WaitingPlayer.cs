using Ironvale.Match;

namespace Ironvale.Bench.Matches;

/// <summary>
/// A scripted player who does nothing. SetDefaults counts as input, so the match doesn't remove the player for being idle.
/// </summary>
internal sealed class WaitingPlayer : PadPlayer
{
    protected override void Play(TankManager own) => own.m_PlayMove!.SetDefaults();
}
