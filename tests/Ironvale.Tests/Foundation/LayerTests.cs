/*
 * Pins the layer numbers that Layers.NameOf translates, and checks that Layers.Define rejects a
 * table in which two names have one number.
 */
namespace Ironvale.Tests.Foundation;

public class LayerTests : GameTest
{
    [Fact]
    public void Layers_have_the_names_and_numbers_that_data_and_other_programs_rely_on()
    {
        Assert.Equal(
            [(2, "Ignore Raycast"), (8, "Ground"), (9, "vehicles"), (10, "Players"), (16, "terrorist"), (17, "military")],
            new[] { 2, 8, 9, 10, 16, 17 }.Select(number => (number, Layers.NameOf(number))));
    }

    [Fact]
    public void Two_layers_never_share_a_number()
    {
        // The error has to name both layers, so that the clash can be found in a long table.
        var error = Assert.Throws<ArgumentException>(() =>
            Layers.Define(new Dictionary<string, int> { ["Ground"] = 8, ["Water"] = 8 }));
        Assert.Equal("Layers Ground and Water share the number 8.", error.Message);
    }
}
