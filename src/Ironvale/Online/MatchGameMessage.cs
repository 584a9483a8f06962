/*
 * Carries a match as one counted block of serialized bytes; reading builds a new MatchGame from
 * that block and replaces the old one.
 */
using Ironvale.Engine.Multiplayer;
using Ironvale.Match;

namespace Ironvale.Online;

public class MatchGameMessage : INetBody
{
    public MatchGame matchGame;

    public MatchGameMessage() { }

    public MatchGameMessage(MatchGame match) => matchGame = match;

    public virtual void Write(NetWriter writer) => writer.WriteCounted(matchGame.Serialize());

    public virtual void Read(NetReader reader) => matchGame = MatchGame.Deserialize(reader.ReadCounted());
}
