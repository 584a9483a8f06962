using Ironvale.Engine.Graphics;
using Ironvale.Gallery;
using Ironvale.Gallery.Exhibits;

namespace Ironvale.Tests;

/// <summary>Whatever has an exhibit in the Gallery is tested by being shown there.</summary>
public class ExhibitTests : World
{
    public static TheoryData<Type> All => [.. typeof(Exhibit).Assembly.GetTypes()
        .Where(static type => type.IsSubclassOf(typeof(Exhibit)) && !type.IsAbstract)
        // It complains on purpose.
        .Where(static type => type != typeof(LogConsole))
        .OrderBy(static type => type.Name)];

    [Theory, MemberData(nameof(All))]
    public void Every_exhibit_can_be_shown(Type which)
    {
        Window.Resize(1280, 720);
        var exhibit = (Exhibit)Activator.CreateInstance(which)!;
        exhibit.Show();
        GameLoop.StepFor(exhibit.SecondsBeforePicture);
        // Not every machine that runs the tests is online.
        Complaints.RemoveAll(static line => line.StartsWith("The time server"));
        Assert.Empty(Complaints);
    }
}
