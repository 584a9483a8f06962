/*
 * Compares the names listed in a Markdown table with the words of the source code, so that
 * renaming a listed one fails here.
 */
using System.Text.RegularExpressions;

namespace Ironvale.Tests.Foundation;

public partial class FixedNamesTests
{
    [Fact]
    public void The_code_has_every_name_that_the_list_of_odd_spellings_holds()
    {
        var code = SourceCode.Read();
        var names = FirstColumn().Matches(File.ReadAllText(Path.Combine(SourceCode.Root, "docs", "fixed-names.md")))
            .Select(match => match.Groups[1].Value)
            .ToList();
        // If the pattern no longer fitted the table, the list would be empty and the test would
        // pass without checking anything.
        Assert.Contains("IntarnalOnSaveData", names);
        var missing = names.Where(name => !SourceCode.HasWord(code, name)).ToList();
        Assert.Empty(missing);
    }

    [GeneratedRegex(@"^\| `(.+?)` \|", RegexOptions.Multiline)]
    private static partial Regex FirstColumn();
}
