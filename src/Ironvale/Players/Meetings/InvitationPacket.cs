/*
 * Carries an invitation to a guest's device, and the guest's answer back to the master server,
 * which reads only the Id from it.
 */
using Ironvale.MasterServer.Core.Packets;

namespace Ironvale.Players.Meetings;

public sealed class InvitationPacket : SerializablePacket
{
    public string Id { get; set; } = "";

    /// <summary>The name of the player who invites.</summary>
    public string From { get; set; } = "";

    public override void ToBinaryWriter(EndianBinaryWriter writer)
    {
        writer.Write(Id);
        writer.Write(From);
    }

    public override void FromBinaryReader(EndianBinaryReader reader)
    {
        // Same order as in ToBinaryWriter, because nothing in the data names the fields.
        Id = reader.ReadString();
        From = reader.ReadString();
    }
}
