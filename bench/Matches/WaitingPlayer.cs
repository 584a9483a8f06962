using Ironvale.Match;

namespace Ironvale.Bench.Matches;

/// <summary>Watches, and is taken for somebody who plays.</summary>
internal sealed class WaitingPlayer : PadPlayer
{
    protected override void Play(TankManager own) => own.m_PlayMove!.SetDefaults();
}
