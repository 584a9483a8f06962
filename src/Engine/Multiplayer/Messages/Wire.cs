using System.Runtime.CompilerServices;

namespace Ironvale.Engine.Multiplayer;

/// <summary>
/// The formats in which synchronised fields and the arguments of remote calls are written. An argument's format depends
/// on its type alone. Other modules add formats for their types with <see cref="SetDefault"/>.
/// </summary>
public static class Wire
{
    static Wire()
    {
        SetDefault(Bool);
        SetDefault(Int);
        SetDefault(Float);
        SetDefault<string>(new(static (w, v) => w.Write(v), static r => r.ReadText()));
        SetDefault(Packed);
        SetDefault(PackedByte);
        SetDefault<ushort>(new(static (w, v) => w.WritePacked((uint)v), static r => (ushort)r.ReadPacked()));
        SetDefault<short>(new(static (w, v) => w.WritePacked((int)v), static r => (short)r.ReadPackedInt()));
        SetDefault<byte[]>(new(static (w, v) => w.WriteCounted(v), static r => r.ReadCounted()));
        SetDefault<Vector3>(new(static (w, v) => w.Write(v), static r => r.ReadVector3()));
        SetDefault<Quaternion>(new(static (w, v) => w.Write(v), static r => r.ReadQuaternion()));
        SetDefault<Color>(new(static (w, v) => w.Write(v), static r => r.ReadColor()));
        SetDefault(Object);
        // The connection of a call to one client isn't sent. The receiver gets its own end of it.
        SetDefault<NetConnection?>(new(static (_, _) => { }, static _ => NetClient.Connection));
    }

    /// <summary>One byte.</summary>
    public static WireFormat<bool> Bool { get; } = new(static (w, v) => w.Write(v), static r => r.ReadBool());

    /// <summary>One byte for any value.</summary>
    public static WireFormat<byte> Byte { get; } = new(static (w, v) => w.Write(v), static r => r.ReadByte());

    public static WireFormat<sbyte> SByte { get; } = new(static (w, v) => w.Write(v), static r => r.ReadSByte());

    /// <summary>One byte up to 240, otherwise two.</summary>
    public static WireFormat<byte> PackedByte { get; } =
        new(static (w, v) => w.WritePacked((uint)v), static r => (byte)r.ReadPacked());

    /// <summary>Four bytes.</summary>
    public static WireFormat<int> Int { get; } = new(static (w, v) => w.Write(v), static r => r.ReadInt());

    /// <summary>One to five bytes. Used for network ids, for example.</summary>
    public static WireFormat<uint> Packed { get; } = new(static (w, v) => w.WritePacked(v), static r => r.ReadPacked());

    /// <summary>Four bytes. The reader refuses infinity and NaN.</summary>
    public static WireFormat<float> Float { get; } = new(static (w, v) => w.Write(v), static r => r.ReadFiniteFloat());

    /// <summary>A text of at most so many bytes. The reader refuses longer ones.</summary>
    public static WireFormat<string> Text(int longest) => new(static (w, v) => w.Write(v), r => r.ReadText(longest));

    /// <summary>
    /// The packed network id of an object. It is 0 for null and for objects that aren't on the network. Ids that are
    /// unknown to the receiver are read as null.
    /// </summary>
    public static WireFormat<SceneObject?> Object { get; } = new(
        static (w, v) => w.WritePacked(v?.Get<NetObject>()?.NetId ?? NetObject.None),
        static r => NetObject.Find(r.ReadPacked())?.Object);

    /// <summary>An enumeration in one byte. The default format of enumerations has four bytes.</summary>
    public static WireFormat<T> EnumByte<T>() where T : struct, Enum =>
        new(static (w, v) => w.Write((byte)ToInt(v)), static r => FromInt<T>(r.ReadByte()));

    /// <summary>Sets the format for a type, for arguments and for fields that don't specify one.</summary>
    public static void SetDefault<T>(WireFormat<T> format) => Of<T>.Format = format;

    public static WireFormat<T> Default<T>() =>
        Of<T>.Format ??= typeof(T).IsEnum
            ? new(static (w, v) => w.Write(ToInt(v)), static r => FromInt<T>(r.ReadInt()))
            : throw new NotSupportedException(
                $"There is no message format for {typeof(T).Name}: set one with {nameof(Wire)}.{nameof(SetDefault)}.");

    private static int ToInt<T>(T value) => Unsafe.SizeOf<T>() switch
    {
        1 => Unsafe.As<T, byte>(ref value),
        2 => Unsafe.As<T, short>(ref value),
        _ => Unsafe.As<T, int>(ref value),
    };

    private static T FromInt<T>(int number) => Unsafe.As<int, T>(ref number);

    private static class Of<T>
    {
        public static WireFormat<T>? Format;
    }
}
