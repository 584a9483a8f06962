using System.Runtime.CompilerServices;
using System.Text.RegularExpressions;

namespace Ironvale.Tests.Foundation;

public partial class FixedNamesTests
{
    [Fact]
    public void The_code_has_every_name_that_the_list_of_odd_spellings_holds()
    {
        var root = Path.GetFullPath("../../..", Path.GetDirectoryName(ThisFile())!);
        var separator = Path.DirectorySeparatorChar;
        var code = string.Concat(
            Directory.EnumerateFiles(Path.Combine(root, "src"), "*.cs", SearchOption.AllDirectories)
                .Where(file => !file.Contains($"{separator}obj{separator}"))
                .Select(file => Comment().Replace(File.ReadAllText(file), "")));
        var names = FirstColumn().Matches(File.ReadAllText(Path.Combine(root, "docs", "fixed-names.md")))
            .Select(match => match.Groups[1].Value)
            .ToList();
        Assert.Contains("IntarnalOnSaveData", names);
        var missing = names.Where(name => !Regex.IsMatch(code, $@"(?<!\w){Regex.Escape(name)}(?!\w)")).ToList();
        Assert.Empty(missing);
    }

    private static string ThisFile([CallerFilePath] string path = "") => path;

    [GeneratedRegex(@"^\s*//.*$", RegexOptions.Multiline)]
    private static partial Regex Comment();

    [GeneratedRegex(@"^\| `(.+?)` \|", RegexOptions.Multiline)]
    private static partial Regex FirstColumn();
}
