/*
 * Tests the lifetime, drawing and turning of the vehicle previews that PreviewTanks places on a
 * screen. The constructor opens one panel, and Show adds each preview to a new picture on it, so
 * hiding the panel hides its previews. Tests then change the panel, window, vehicle or drag and
 * step the game loop where an effect needs time.
 */
using Ironvale.Content.Panels.Parts;
using Ironvale.Engine.Graphics;
using Ironvale.Engine.UI;
using Ironvale.Garage;
using Ironvale.Profile.Catalogue;
using Ironvale.Tests.UI;

namespace Ironvale.Tests.Garage;

public class PreviewTests : ScreenTest
{
    private readonly UiRect panel;

    public PreviewTests()
    {
        panel = AddPanel("previews");
        Windows.ChangeTo(panel, saveHistory: true);
    }

    [Fact]
    public void Each_preview_has_a_place_of_its_own_and_disappears_with_its_screen()
    {
        var first = Show("UIUpgrade.", "1", "armorcar");
        var second = Show("UISpawn.", "1", "rhino");
        // The second preview stands 100 units below the first, although they belong to different
        // screens.
        Assert.Equal(new Vector3(0, -100, 0), second.tankPreview.Position - first.tankPreview.Position);
        PreviewTanks.DestroyTankPreview("UIUpgrade.");
        // A frame passes before the check, so the object needn't die within the call itself.
        GameLoop.Step();
        Assert.Equal((false, true), (first.tankRotatorPreview.IsAlive(), second.tankRotatorPreview.IsAlive()));
        Assert.Null(PreviewTanks.GetPreviewTanks("UIUpgrade.", "1"));
    }

    [Fact]
    public void A_hidden_preview_draws_nothing()
    {
        var preview = Show("a", "", "armorcar");
        var camera = preview.tankRotatorPreview.drawingCamera!;
        Assert.Equal((true, true), (camera.Enabled, preview.tankRotatorPreview.render!.Object.Active));
        panel.Object.Active = false;
        // No step comes between, so hiding must take effect at once.
        Assert.Equal((false, false), (camera.Enabled, preview.tankRotatorPreview.render!.Object.Active));
        Assert.Null(camera.Target);
    }

    [Fact]
    public void A_preview_stays_sharp_in_a_larger_window_of_the_same_shape()
    {
        var preview = Show("a", "", "armorcar");
        var before = preview.tankRotatorPreview.drawingCamera!.Target!.Width;
        // The expected factor of 2 depends on the window's size before this call, so the two must
        // change together.
        Window.Resize(2560, 1440);
        GameLoop.StepFor(0.1);
        Assert.Equal(2 * before, preview.tankRotatorPreview.drawingCamera.Target!.Width);
    }

    [Fact]
    public void A_preview_keeps_the_model_of_the_same_vehicle_and_replaces_that_of_another_one()
    {
        var preview = Show("a", "", "armorcar");
        var before = preview.tankRotatorPreview.render;
        preview.ShowVehicle(TankLibrary.GetTankDataForId("armorcar"));
        // Same compares references: an equal but rebuilt model would fail.
        Assert.Same(before, preview.tankRotatorPreview.render);
        preview.ShowVehicle(TankLibrary.GetTankDataForId("rhino"));
        Assert.NotSame(before, preview.tankRotatorPreview.render);
    }

    [Theory]
    [InlineData(40, -20, -1)] // the vehicle goes on turning as it was pushed
    [InlineData(-40, 20, 1)]
    public void A_drag_turns_the_vehicle_by_half_a_degree_a_pixel(int pixels, float degrees, int goesOn)
    {
        var rotator = Show("a", "", "armorcar").tankRotatorPreview;
        // Starting at 100 keeps the results, 80 and 120, clear of the wrap between 0 and 360
        // degrees.
        rotator.SetYRotation(100);
        rotator.BeginDrag();
        rotator.DragRotation(300, 300 + pixels);
        // The vehicle is still held during this second, so it must rest at the dragged angle.
        GameLoop.StepFor(1);
        Assert.Equal(100 + degrees, Rotations.ToEuler(rotator.Rotation).Y, 0.01f);
        rotator.EndDrag(300, 300 + pixels);
        GameLoop.StepFor(0.5);
        // Only the direction after release is checked, not the speed: 40 pixels turn it to 80
        // degrees, and it must then fall below that.
        Assert.Equal(goesOn, MathF.Sign(Rotations.ToEuler(rotator.Rotation).Y - 100 - degrees));
    }

    private PreviewTanks Show(string screen, string key, string vehicle) => PreviewTanks.AddTankPreview(
        screen, key, TankLibrary.GetTankDataForId(vehicle), PreviewRigs.Turntable, panel.AddImage("picture"), fitsCamera: true,
        "", "", 100);
}
