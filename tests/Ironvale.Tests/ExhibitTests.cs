/*
 * Finds the exhibits by reflection, so a new one is tested without being listed here. Showing one
 * means letting it run until the moment of its picture without a logged complaint. The constructor
 * gives the gallery its own files, and Dispose returns them.
 */
using Ironvale.Engine.Graphics;
using Ironvale.Gallery;
using Ironvale.Gallery.Exhibits;
using Ironvale.Tests.Match;

namespace Ironvale.Tests;

/// <summary>Tests the exhibits of the Gallery, a tool that shows models, effects, panels and battles.</summary>
public class ExhibitTests : World
{
    public ExhibitTests()
    {
        Window.Resize(1280, 720);
        Front.UseOwnFiles("gallery");
    }

    /// <summary>
    /// MapExhibit is left out because it needs the name of a scene and cannot be created without
    /// arguments; another test shows it for the offered maps. Sorting keeps the order of the cases
    /// steady.
    /// </summary>
    public static TheoryData<Type> All => [.. typeof(Exhibit).Assembly.GetTypes()
        .Where(static type => type.IsSubclassOf(typeof(Exhibit)) && !type.IsAbstract && type != typeof(MapExhibit))
        // This exhibit logs errors on purpose.
        .Where(static type => type != typeof(LogConsole))
        .OrderBy(static type => type.Name)];

    public override void Dispose()
    {
        base.Dispose();
        Front.ReturnFiles();
    }

    [Theory, MemberData(nameof(All))]
    public void Every_exhibit_can_be_shown(Type which) => Show((Exhibit)Activator.CreateInstance(which)!);

    [Theory]
    [MemberData(nameof(MapTests.Offered), MemberType = typeof(MapTests))]
    public void Every_map_can_be_shown(string scene) => Show(new MapExhibit(scene));

    private void Show(Exhibit exhibit)
    {
        exhibit.Show();
        GameLoop.StepFor(exhibit.SecondsBeforePicture);
        Assert.Empty(Complaints);
    }
}
