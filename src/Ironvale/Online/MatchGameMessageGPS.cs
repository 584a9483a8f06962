using Ironvale.Engine.Multiplayer;
using Ironvale.Match;

namespace Ironvale.Online;

/// <summary>The id of a game's lobby, followed by the game's description. A message with the id alone can be read too.</summary>
public sealed class MatchGameMessageGPS : MatchGameMessage
{
    public MatchGameMessageGPS() { }

    public MatchGameMessageGPS(MatchGame match) : base(match) { }

    public override void Write(NetWriter writer)
    {
        writer.WritePacked(matchGame._networkId);
        base.Write(writer);
    }

    public override void Read(NetReader reader)
    {
        matchGame = new MatchGame { _networkId = reader.ReadPackedLong(), Name = "", Scene = "", NetworkAddress = "" };
        if (reader.BytesLeft > 0)
            base.Read(reader);
    }
}
