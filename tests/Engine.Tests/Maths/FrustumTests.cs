namespace Ironvale.Engine.Tests.Maths;

public class FrustumTests
{
    [Theory]
    [InlineData(0, 0, 10, true, true)]
    [InlineData(5, 0, 10, true, false)] // half of the box lies beyond the right side
    [InlineData(7, 0, 10, false, false)]
    [InlineData(0, -3.5f, 10, false, false)]
    [InlineData(0, 0, 51, false, false)]
    [InlineData(0, 0, -60, false, false)]
    public void A_box_is_seen_whole_in_part_or_not_at_all(float x, float y, float z, bool touches, bool contains)
    {
        // The view is 10 metres wide and 4 high, and reaches from 1 to 50 metres ahead of a camera at (100, 0, 0) that looks
        // along z.
        var view = Matrix4x4.CreateTranslation(-100, 0, 0) * Matrix4x4.CreateOrthographicLeftHanded(10, 4, 1, 50);
        var planes = new Plane[Frustum.PlaneCount];
        Frustum.FillPlanes(view, planes);
        var box = Bounds.Around(new Vector3(100 + x, y, z), Vector3.One);
        Assert.Equal(touches, Frustum.Touches(planes, box));
        Assert.Equal(contains, Frustum.Contains(planes, box));
    }
}
