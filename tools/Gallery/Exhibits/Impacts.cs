using Ironvale.Combat.Damage;
using Ironvale.Content;
using Ironvale.Foundation;

namespace Ironvale.Gallery.Exhibits;

/// <summary>
/// Shows every explosion, impact and muzzle flash four times, at four moments of its short life. Each plays again and again.
/// </summary>
public class Impacts : Exhibit
{
    private const float Distance = 5.5f;
    private const float Period = 2.5f;

    private static readonly float[] Ages = [0.05f, 0.2f, 0.5f, 1.1f];

    public override string About => "every explosion, impact and muzzle flash at four moments";

    public override float SecondsBeforePicture => 5;

    public override void Show()
    {
        GameLayers.Define();
        var ground = new MeshBuilder().Vary(0.02f)
            .Ground(new HeightField(400, 400, 4, (_, _) => 0), (_, _) => Color.FromRgb(0x8EA46C));
        new SceneObject("Ground").Add(new MeshRenderer { Mesh = ground.Build("ground"), Material = Material.Ground });
        var effects = GameTemplates.All.Where(static template => template.Original.Get<EfectionFX>() is not null).ToList();
        var rows = (effects.Count + 1) / 2;
        for (var i = 0; i < effects.Count * Ages.Length; i++)
        {
            var effect = i / Ages.Length;
            var age = i % Ages.Length;
            var place = new Vector3(
                (effect % 2 * 4.3f + age - 3.65f) * Distance, 0.8f, ((rows - 1) / 2f - effect / 2) * Distance);
            new SceneObject(effects[effect].Name) { Position = place }.Add(new Repeater
            {
                Effect = effects[effect],
                Age = Ages[age],
            });
        }
        var camera = new SceneObject("Camera").Add<Camera>();
        camera.HalfHeight = rows * Distance * 0.36f;
        camera.Background = Color.FromRgb(0x2B3648);
        var rotation = Rotations.FromEuler(42, 0, 0);
        camera.Object.SetPose(Vector3.Transform(new Vector3(0, 1, -60), rotation), rotation);
    }

    private sealed class Repeater : Component
    {
        public Template Effect { get; set; } = null!;

        /// <summary>The effect's age in seconds at the end of each period.</summary>
        public float Age { get; set; }

        protected override void OnFirstFrame() => StartRoutine(Repeat());

        private IEnumerator<Wait?> Repeat()
        {
            yield return Wait.Seconds(Period - Age);
            while (true)
            {
                var shown = Effect.Place(Position, Rotations.FromEuler(0, 60, 0));
                shown.Require<EfectionFX>().Play();
                yield return Wait.Seconds(Period);
                shown.Destroy();
            }
        }
    }
}
