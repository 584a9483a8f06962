using System.Runtime.CompilerServices;
using System.Text.RegularExpressions;

namespace Ironvale.Tests;

/// <summary>Reads the source code for tests about what is, or isn't, written there.</summary>
public static partial class SourceCode
{
    public static string Root { get; } = Path.GetFullPath("../..", Path.GetDirectoryName(ThisFile())!);

    /// <summary>Returns all C# code below "src" without the lines that are comments.</summary>
    public static string Read()
    {
        var separator = Path.DirectorySeparatorChar;
        return string.Concat(
            Directory.EnumerateFiles(Path.Combine(Root, "src"), "*.cs", SearchOption.AllDirectories)
                .Where(file => !file.Contains($"{separator}obj{separator}"))
                .Select(file => Comment().Replace(File.ReadAllText(file), "")));
    }

    public static bool HasWord(string code, string word) => Regex.IsMatch(code, $@"(?<!\w){Regex.Escape(word)}(?!\w)");

    private static string ThisFile([CallerFilePath] string path = "") => path;

    [GeneratedRegex(@"^\s*//.*$", RegexOptions.Multiline)]
    private static partial Regex Comment();
}
