/*
 * Carries a quick match's state as four fields without names or tags, so both methods must handle
 * them in the same order.
 */
using Ironvale.MasterServer.Core.Packets;

namespace Ironvale.Online.Matchmaking;

/// <summary>The master server's message to waiting players about the state of their quick match.</summary>
public sealed class CustomMatchmakerStatusPacket : SerializablePacket
{
    public StatusMatchemakr status;
    public ushort playersPerMatch;
    public ushort playersJoined;
    public string msgError = "";

    public override void ToBinaryWriter(EndianBinaryWriter writer)
    {
        // The status travels as one signed byte, so only values from -128 to 127 survive, and the
        // reader must use the same width.
        writer.Write((sbyte)status);
        writer.Write(playersPerMatch);
        writer.Write(playersJoined);
        writer.Write(msgError);
    }

    public override void FromBinaryReader(EndianBinaryReader reader)
    {
        status = (StatusMatchemakr)reader.ReadSByte();
        playersPerMatch = reader.ReadUInt16();
        playersJoined = reader.ReadUInt16();
        msgError = reader.ReadString();
    }
}
