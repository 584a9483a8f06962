using Ironvale.Combat.Vehicles;
using Ironvale.Engine.Multiplayer;
using Ironvale.Net;
using Ironvale.Profile.Catalogue;

namespace Ironvale.Combat.Items;

/// <summary>The message by which a client requests equipment for its vehicle.</summary>
/// <param name="OwnerNetId">The network id of the owner's vehicle.</param>
/// <param name="Kind">The kind of equipment.</param>
/// <param name="ExtraCount">How many pieces are requested in addition to the first.</param>
/// <param name="AddOns">The owner's upgrades.</param>
/// <param name="Poses">The place and rotation of each piece.</param>
/// <param name="BySlot">Whether the equipment is removed when the vehicle no longer has the item that provides it.</param>
internal sealed record ArtefactRequest(
    uint OwnerNetId, ArtefactType Kind, byte ExtraCount, ArtefactAddOns AddOns,
    IReadOnlyList<(Vector3 At, Quaternion Turned)> Poses, bool BySlot)
{
    public static ArtefactRequest Read(NetReader reader) => new(
        reader.ReadPacked(),
        (ArtefactType)reader.ReadUShort(),
        reader.ReadByte(),
        new ArtefactAddOns(
            ReadShare(reader), ReadShare(reader), ReadShare(reader), ReadShare(reader), ReadShare(reader), ReadShare(reader)),
        ReadPoses(reader),
        (reader.ReadByte() & 1) != 0);

    /// <summary>Returns the request with its upgrades limited to the best ones that exist.</summary>
    public ArtefactRequest Limit(NonConsumableItem best) => this with
    {
        AddOns = new ArtefactAddOns(
            FairPlay.Limit(AddOns.Armor, best.addOnArmor),
            FairPlay.Limit(AddOns.Explosion, best.addOnExplosionForce),
            FairPlay.Limit(AddOns.LaunchForce, best.addOnFireLaucher),
            FairPlay.Limit(AddOns.FiresPerSecond, best.addOnFiresPerSecond),
            FairPlay.Limit(AddOns.Speed, best.addOnSpeed),
            FairPlay.Limit(AddOns.RangeView, best.addOnRangeView)),
    };

    public void Write(NetWriter writer)
    {
        writer.WritePacked(OwnerNetId);
        writer.Write((ushort)Kind);
        writer.Write(ExtraCount);
        NetworkUtil.WriteCompressSingle(writer, AddOns.Armor);
        NetworkUtil.WriteCompressSingle(writer, AddOns.Explosion);
        NetworkUtil.WriteCompressSingle(writer, AddOns.LaunchForce);
        NetworkUtil.WriteCompressSingle(writer, AddOns.FiresPerSecond);
        NetworkUtil.WriteCompressSingle(writer, AddOns.Speed);
        NetworkUtil.WriteCompressSingle(writer, AddOns.RangeView);
        writer.WritePacked(Poses.Count);
        foreach (var (at, turned) in Poses)
        {
            NetworkUtil.WriteCompressVector3(writer, at);
            NetworkUtil.WriteCompressQuaternion(writer, turned);
        }
        writer.Write(NetworkUtil.ArrayBoolToByte(BySlot));
    }

    private static float ReadShare(NetReader reader) => NetReader.Finite(NetworkUtil.ReadCompressSingle(reader));

    // The sender may state any count, so the list only grows with the data that has really arrived.
    private static List<(Vector3, Quaternion)> ReadPoses(NetReader reader)
    {
        var poses = new List<(Vector3, Quaternion)>();
        for (var left = reader.ReadPacked(); left > 0; left--)
            poses.Add((NetworkUtil.ReadCompressVector3(reader), NetworkUtil.ReadCompressQuaternion(reader)));
        return poses;
    }
}
