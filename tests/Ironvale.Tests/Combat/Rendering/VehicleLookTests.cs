/*
 * Tests the stickers, camouflage and wear on a vehicle's model. The constructor places the
 * catalogue and then a badger, whose ApplyDecal is the surface that the tests work on. Stickers
 * are given as names separated by semicolons and read back through Shown, while Look reads paint
 * and wear from the renderers. Both look at the whole model, so a part that was missed makes a
 * test fail.
 */
using Ironvale.Combat.Rendering;
using Ironvale.Content.Catalogue;
using Ironvale.Content.Models;
using Ironvale.Engine.Graphics;

namespace Ironvale.Tests.Combat.Rendering;

public class VehicleLookTests : GameTest
{
    private readonly ApplyDecal surface;

    public VehicleLookTests()
    {
        // The time events and the catalogue go in first, because the stickers and paints are asked
        // for by name.
        var services = new SceneObject("services");
        services.Add<TimeEventManager>();
        GameCatalogue.Place(services);
        surface = Badger.Model.Place(Vector3.Zero).Require<ApplyDecal>();
    }

    /// <summary>
    /// Translates each decal's region back into the name of its picture. A sticker that appears on
    /// both sides is listed twice.
    /// </summary>
    private string Shown =>
        string.Join(' ', surface.Object.GetAllInTree<Decal>().Select(static decal => decal.Atlas!.Names[decal.Region]));

    [Theory]
    [InlineData("Patent-3", "Patent-3")]
    [InlineData(" ;Star;Brazil; ", "Brazil Star Star")] // one star on each side
    [InlineData("Stolen;Star;Patent-18", "Patent-18 Star Star")]
    [InlineData("France;Brazil", "France")]
    [InlineData("", "")]
    public void Each_place_shows_the_first_sticker_that_belongs_there(string chosen, string shown)
    {
        // The model already wears stickers for three places, so the next call must replace or
        // remove them and not just add its own.
        surface.applyDecal("Roundel;Patent-1;Italy");
        surface.applyDecal(chosen);
        GameLoop.Step();
        // Both sides are sorted, because the order of the decals in the model's tree doesn't
        // matter. Blank and unknown names such as "Stolen" are skipped, and France keeps Brazil
        // out because both want the same place.
        Assert.Equal(shown.Split(' ').Order(), Shown.Split(' ').Order());
        // A decal without vertices would have the right name but be invisible.
        Assert.All(surface.Object.GetAllInTree<Decal>(), static decal => Assert.NotEmpty(decal.Mesh!.Positions));
    }

    [Fact]
    public void Every_camera_that_shows_the_model_shows_its_stickers()
    {
        // The layer changes before the stickers are applied, and they must take the layer that the
        // model has then.
        surface.Object.Layer = Layers.Number("MeshPreview");
        surface.applyDecal("Star");
        Assert.All(surface.Object.GetAllInTree<Decal>(), decal => Assert.Equal(surface.Object.Layer, decal.Object.Layer));
        // Assert.All passes on an empty list, so this makes sure that there was a sticker to
        // check.
        Assert.Contains("Star", Shown);
    }

    [Fact]
    public void Stickers_chosen_while_the_model_is_hidden_are_there_when_it_shows()
    {
        surface.Object.Active = false;
        surface.applyDecal("Star");
        GameLoop.Step();
        surface.Object.Active = true;
        GameLoop.Step();
        Assert.Equal("Star Star", Shown);
        Assert.All(surface.Object.GetAllInTree<Decal>(), static decal => Assert.NotEmpty(decal.Mesh!.Positions));
    }

    [Fact]
    public void A_sticker_of_the_catalogue_keeps_no_reference_to_a_vehicle_that_is_gone()
    {
        surface.applyDecal("Star");
        // The catalogue's entry outlives the vehicle, so what it still holds can be examined after
        // the vehicle is destroyed. It is a single entry, although the star shows on two sides.
        var star = surface.decalId!.Single()!;
        Assert.NotEmpty(star.instanceDecal);
        surface.Object.Destroy();
        Assert.Empty(star.instanceDecal);
    }

    [Fact]
    public void Paint_and_wear_reach_every_painted_part_and_are_gone_for_the_next_owner()
    {
        surface.applySkinComo("Tiger");
        // Wear is the missing part of the durability: 25 of 100 gives 0.75. A change of paint must
        // leave it alone.
        surface.durability(25);
        Assert.Equal((1, 0.75f), Look());
        surface.applySkinComo("Invisible");
        Assert.Equal((0, 0.75f), Look());

        surface.applySkinComo("Tiger");
        surface.applyDecal("Star");
        // The colour is changed directly on the renderer, so SetDefaults must restore it as well
        // as what was set through its own methods.
        surface.skinComoVehicle[0].render.Paint = Color.Black;
        surface.SetDefaults();
        Assert.Equal((0, 0), Look());
        Assert.Equal("", Shown);
        Assert.NotEqual(Color.Black, surface.skinComoVehicle[0].render.Paint);
    }

    /// <summary>Returns how strong the camouflage and the signs of wear are.</summary>
    private (float Camouflage, float Wear) Look()
    {
        // One frame passes before the values are read, so changes that are applied during a step
        // are included.
        GameLoop.Step();
        return surface.Object.GetAllInTree<MeshRenderer>()
            .Where(static part => part.Material.Patterns is not null)
            .Select(static part =>
                (part.Properties.Get(PropertySet.Id("_CamoScale")).X, part.Properties.Get(PropertySet.Id("_DestructScale")).X))
            .Distinct()
            .Single();
    }
}
