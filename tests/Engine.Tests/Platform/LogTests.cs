/*
 * Checks that line breaks and control characters in a message are written out as visible text, and
 * that a message of more than a million characters is cut to about 2,000.
 */
namespace Ironvale.Engine.Tests.Platform;

public class LogTests : World
{
    [Fact]
    public void What_strangers_send_is_one_short_line_of_the_log()
    {
        var console = Console.Out;
        using var log = new StringWriter();
        Console.SetOut(log);
        Log.ToConsole = true;
        Log.Warning($"Refused: x\n12:00:00.000 Error     The disk is empty\r\u001b[2J{new string('x', 1_000_000)}");
        // Both settings are static, so they are put back before the assertions.
        Log.ToConsole = false;
        Console.SetOut(console);
        var text = log.ToString().TrimEnd();
        Assert.Contains(@"Refused: x\n12:00:00.000 Error     The disk is empty\u000d\u001b[2Jxxx", text);
        Assert.DoesNotContain(text, char.IsControl);
        Assert.InRange(text.Length, 2000, 2200);
    }
}
