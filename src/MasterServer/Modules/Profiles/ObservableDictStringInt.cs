namespace Ironvale.MasterServer.Modules.Profiles;

/// <summary>A dictionary with texts as keys and whole numbers as values.</summary>
/// <remarks>A fixed name that nothing uses.</remarks>
public sealed class ObservableDictStringInt(short key, Dictionary<string, int>? defaultValues = null)
    : ObservableBaseDictionary<string, int>(key, defaultValues)
{
    protected override void WriteValue(int value, EndianBinaryWriter writer) => writer.Write(value);

    protected override int ReadValue(EndianBinaryReader reader) => reader.ReadInt32();

    protected override void WriteKey(string key, EndianBinaryWriter writer) => writer.Write(key);

    protected override string ReadKey(EndianBinaryReader reader) => reader.ReadString();

    protected override string ParseKey(string text) => text;
}
