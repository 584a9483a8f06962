namespace Ironvale.MasterServer.Modules.Profiles;

/// <summary>A dictionary with texts as keys and numbers as values.</summary>
/// <remarks>A fixed name that nothing uses.</remarks>
public sealed class ObservableDictStringFloat(short key, Dictionary<string, float>? defaultValues = null)
    : ObservableBaseDictionary<string, float>(key, defaultValues)
{
    protected override void WriteValue(float value, EndianBinaryWriter writer) => writer.Write(value);

    protected override float ReadValue(EndianBinaryReader reader) => reader.ReadSingle();

    protected override void WriteKey(string key, EndianBinaryWriter writer) => writer.Write(key);

    protected override string ReadKey(EndianBinaryReader reader) => reader.ReadString();

    protected override string ParseKey(string text) => text;
}
