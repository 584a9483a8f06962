/*
 * Supplies the text-specific steps for the byte and text conversions of ObservableBaseDictionary;
 * each write method must match its read method.
 */
namespace Ironvale.MasterServer.Modules.Profiles;

/// <summary>A dictionary with texts as keys and values.</summary>
public sealed class ObservableDictionary(short key, Dictionary<string, string>? defaultValues = null)
    : ObservableBaseDictionary<string, string>(key, defaultValues)
{
    protected override void WriteValue(string value, EndianBinaryWriter writer) => writer.Write(value);

    protected override string ReadValue(EndianBinaryReader reader) => reader.ReadString();

    protected override void WriteKey(string key, EndianBinaryWriter writer) => writer.Write(key);

    protected override string ReadKey(EndianBinaryReader reader) => reader.ReadString();

    /// <summary>
    /// Returns the text unchanged, so unlike the int.Parse in ObservableDictionaryInt it can't fail
    /// on a malformed key.
    /// </summary>
    protected override string ParseKey(string text) => text;
}
