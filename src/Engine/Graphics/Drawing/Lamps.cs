namespace Ironvale.Engine.Graphics.Drawing;

/// <summary>Picks the lights that reach what a camera sees: of too many, those nearest to the middle of its picture.</summary>
internal static class Lamps
{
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
            Near.Add((aside.LengthSquared(), light));
        }
        if (Near.Count > FrameValues.MaxLights)
            Near.Sort(static (a, b) => a.Away.CompareTo(b.Away));
        var count = Math.Min(Near.Count, FrameValues.MaxLights);
        for (var i = 0; i < count; i++)
        {
            var light = Near[i].Light;
            var colour = new Vector4(light.Colour.R, light.Colour.G, light.Colour.B, 0) * light.Intensity;
            values.Lights[i] = new LightValue(new Vector4(light.Position, light.Range), colour);
        }
        values.LightCount = count;
    }
}
