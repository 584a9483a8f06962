using Ironvale.Match;

namespace Ironvale.Bench.Matches;

/// <summary>A player who only watches, but whom the match doesn't take for absent.</summary>
internal sealed class WaitingPlayer : PadPlayer
{
    protected override void Play(TankManager own) => own.m_PlayMove!.SetDefaults();
}
