/*
 * Lists button paths from the main menu into the options panels; Privacy and Third end on the same
 * ReadMe panel.
 */
namespace Ironvale.Tests.UI.MenuMap;

public partial class MenuMapTests
{
    private static readonly Way[] options =
    [
        new("Options", "Options"),
        new("Options > Display", "DisplayOptions"),
        new("Options > Audio", "AudioOptions"),
        new("Options > About", "About"),
        new("Options > About > Privacy", "ReadMe"),
        new("Options > About > Third", "ReadMe"),
    ];
}
