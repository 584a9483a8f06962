/*
 * Checks that boxes overlap only when they do so on all three axes, and that a transformed box
 * still encloses its corners.
 */
namespace Ironvale.Engine.Tests.Maths;

public class BoundsTests
{
    /// <summary>
    /// Both boxes have sides of 2, so they overlap while their centres are less than 2 apart on
    /// each axis.
    /// </summary>
    [Theory]
    [InlineData(1.9f, 0, 0, true)]
    [InlineData(-2.1f, 0, 0, false)]
    [InlineData(0, 2.1f, 0, false)]
    [InlineData(0, 0, 2.1f, false)]
    [InlineData(0, 0, -2.1f, false)]
    public void Boxes_overlap_only_if_they_do_so_along_each_axis(float x, float y, float z, bool overlap) =>
        Assert.Equal(
            overlap, Bounds.Around(default, new Vector3(2)).Overlaps(Bounds.Around(new Vector3(x, y, z), new Vector3(2))));

    [Fact]
    public void A_turned_and_scaled_box_encloses_all_its_corners()
    {
        // A centre of (1, 2, 3) and a size of (2, 4, 6) give a box from (0, 0, 0) to (2, 4, 6),
        // whose corners are listed below.
        var box = Bounds.Around(new Vector3(1, 2, 3), new Vector3(2, 4, 6));
        var moved = Matrix4x4.CreateScale(2, 1, 1) * Matrix4x4.CreateRotationY(0.7f) * Matrix4x4.CreateTranslation(5, 0, 0);
        var expected = Bounds.Empty;
        foreach (var corner in (Vector3[])
        [
            new(0, 0, 0), new(2, 0, 0), new(0, 4, 0), new(2, 4, 0), new(0, 0, 6), new(2, 0, 6), new(0, 4, 6), new(2, 4, 6),
        ])
            expected = expected.Including(Vector3.Transform(corner, moved));

        var actual = box.Transformed(moved);

        Assert.True(Vector3.Distance(expected.Min, actual.Min) < 1e-4f && Vector3.Distance(expected.Max, actual.Max) < 1e-4f);
        // An empty box must stay empty and not turn into a real one.
        Assert.True(Bounds.Empty.Transformed(moved).IsEmpty);
    }
}
