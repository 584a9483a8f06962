namespace Ironvale.Engine.Graphics.Drawing;

/// <summary>Picks the lights that reach what a camera sees.</summary>
internal static class Lamps
{
    public static void Fill(Camera camera, CameraView view, ref FrameValues values)
    {
        var count = 0;
        foreach (var light in PointLight.Running)
        {
            if (count == FrameValues.MaxLights)
                break;
            var reach = Bounds.Around(light.Position, new Vector3(light.Range * 2));
            if (light.Intensity <= 0 || !Layers.Contains(camera.LayerMask, light.Object.Layer)
                || !Frustum.Touches(view.Planes, reach))
                continue;
            var colour = new Vector4(light.Colour.R, light.Colour.G, light.Colour.B, 0) * light.Intensity;
            values.Lights[count++] = new LightValue(new Vector4(light.Position, light.Range), colour);
        }
        values.LightCount = count;
    }
}
