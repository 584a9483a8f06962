/*
 * Compares the start options in the source code with the table in docs/start-options.md in both
 * directions: an option that the code reads needs a row, and an option in a row must occur as a
 * quoted string in the code.
 */
using System.Text.RegularExpressions;

namespace Ironvale.Tests.Foundation;

public partial class StartOptionTests
{
    [Fact]
    public void The_page_of_start_options_has_every_option_that_the_program_reads_and_no_other()
    {
        var code = SourceCode.Read();
        // A row can name several options, so all captures of the group are taken; its value alone
        // would be the last one.
        var rows = Row().Matches(File.ReadAllText(Path.Combine(SourceCode.Root, "docs", "start-options.md")))
            .SelectMany(static row => row.Groups[1].Captures).Select(static option => option.Value).ToList();
        var read = ReadOption().Matches(code).Select(static match => match.Groups[1].Value).Distinct().ToList();
        var unread = rows.Where(option => !code.Contains($"\"{option}\"")).ToList();
        // Guards against a pattern that matches nothing, as an empty list would pass the next
        // check.
        Assert.Contains("-remoteSettings", read);
        Assert.Empty(read.Except(rows));
        Assert.Empty(unread);
    }

    /// <summary>An option where it is read, or the constant with its name.</summary>
    [GeneratedRegex("""(?:\b(?:Has|ValueOf|IsProvided)\(|\bconst string \w+ = )"(-[A-Za-z]\w*)""")]
    private static partial Regex ReadOption();

    /// <summary>A row's first cell, which can name several options.</summary>
    [GeneratedRegex(@"^\| (?:`(-\w+)[^`]*`(?:, )?)+ \|", RegexOptions.Multiline)]
    private static partial Regex Row();
}
