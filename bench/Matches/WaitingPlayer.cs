using Ironvale.Match;

namespace Ironvale.Bench.Matches;

/// <summary>A scripted player who does nothing, but isn't removed from the match for being idle.</summary>
internal sealed class WaitingPlayer : PadPlayer
{
    protected override void Play(TankManager own) => own.m_PlayMove!.SetDefaults();
}
