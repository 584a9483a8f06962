namespace Ironvale.Engine.Graphics.Drawing;

/// <summary>
/// Selects the point lights for a camera. If there are too many, those that are strong or near the middle of the picture are
/// kept, and those of them that come closest to being left out are dimmed, so that none goes out suddenly.
/// </summary>
internal static class Lamps
{
    // If there are too many lights, they are sorted by "Away": their distance from the middle of the picture, which counts less
    // for stronger lights. The first ones are drawn. Those of them are dimmed whose value is more than this share of the smallest
    // value among the lights that are left out.
    private const float Dimming = 0.8f;

    private static readonly List<(float Away, PointLight Light)> Near = [];

    public static void Fill(Camera camera, CameraView view, ref FrameValues values)
    {
        Near.Clear();
        foreach (var light in PointLight.Running)
        {
            var reach = Bounds.Around(light.Position, new Vector3(light.Range * 2));
            if (light.Intensity <= 0 || !Layers.Contains(camera.LayerMask, light.Object.Layer)
                || !Frustum.Touches(view.Planes, reach))
                continue;
            var from = light.Position - camera.Position;
            var aside = from - camera.Object.Forward * Vector3.Dot(from, camera.Object.Forward);
            Near.Add((aside.Length() / (light.Range * MathF.Sqrt(light.Intensity)), light));
        }
        var end = float.PositiveInfinity;
        if (Near.Count > FrameValues.MaxLights)
        {
            Near.Sort(static (a, b) => a.Away.CompareTo(b.Away));
            end = MathF.Max(Near[FrameValues.MaxLights].Away, 0.001f);
        }
        var count = Math.Min(Near.Count, FrameValues.MaxLights);
        for (var i = 0; i < count; i++)
        {
            var (away, light) = Near[i];
            var strength = light.Intensity * Math.Clamp((1 - away / end) / (1 - Dimming), 0, 1);
            var colour = new Vector4(light.Colour.R, light.Colour.G, light.Colour.B, 0) * strength;
            values.Lights[i] = new LightValue(new Vector4(light.Position, light.Range), colour);
        }
        values.LightCount = count;
    }
}
