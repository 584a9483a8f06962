namespace Ironvale.Tests.UI.MenuMap;

public partial class MenuMapTests
{
    private static readonly Way[] options =
    [
        new("Options", "Options"),
        new("Options > Display", "DisplayOptions"),
        new("Options > Audio", "AudioOptions"),
        new("Options > About", "About"),
    ];
}
