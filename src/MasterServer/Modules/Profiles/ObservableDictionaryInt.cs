namespace Ironvale.MasterServer.Modules.Profiles;

/// <summary>A dictionary with whole numbers as keys and values.</summary>
/// <remarks>A fixed name that nothing uses.</remarks>
public sealed class ObservableDictionaryInt(short key, Dictionary<int, int>? defaultValues = null)
    : ObservableBaseDictionary<int, int>(key, defaultValues)
{
    protected override void WriteValue(int value, EndianBinaryWriter writer) => writer.Write(value);

    protected override int ReadValue(EndianBinaryReader reader) => reader.ReadInt32();

    protected override void WriteKey(int key, EndianBinaryWriter writer) => writer.Write(key);

    protected override int ReadKey(EndianBinaryReader reader) => reader.ReadInt32();

    protected override int ParseKey(string text) => int.Parse(text);
}
