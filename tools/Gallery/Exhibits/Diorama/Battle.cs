/*
 * Plays the moving part of the diorama with routines that overlap. The first frame marks one tank,
 * sets another on fire, and starts two drives and the endless fight. The roles hang on the index
 * in Tanks: 1 and 3 drive, 0 and 4 shoot, 2 and 3 are shot at, and 5 burns. Land and at least six
 * tanks must therefore be set before the first frame.
 */
namespace Ironvale.Gallery.Exhibits.Diorama;

/// <summary>Makes two tanks drive a short way, and others shoot without end.</summary>
internal sealed class Battle : Component
{
    /// <summary>
    /// This property hides the static class of the same name, which is why the road is read through
    /// Diorama.Land.
    /// </summary>
    public HeightField Land { get; set; } = null!;

    public List<SceneObject> Tanks { get; } = [];

    protected override void OnFirstFrame()
    {
        Marks.AddRing(Tanks[0]);
        Blasts.Burn(Tanks[5]);
        StartRoutine(Drive(Tanks[1], -17, -7.5f, 2.6f));
        StartRoutine(Drive(Tanks[3], 12, 5.2f, 2.6f));
        StartRoutine(Fight());
    }

    private IEnumerator<Wait?> Drive(SceneObject tank, float from, float to, float seconds)
    {
        // The tank is expected to stand at its goal already. Its distance from the road there is
        // kept for the whole drive, so it ends where it was placed.
        var away = tank.Position.Z - Diorama.Land.RoadAt(to);
        tank.Position = Land.On(from, Diorama.Land.RoadAt(from) + away);
        // The tracks come after the jump to the start, so that the ribbons do not begin at the
        // goal.
        Marks.AddTracks(tank);
        var dust = new SceneObject("Dust", tank)
        {
            LocalPosition = new(0, 0.15f, -1.4f),
            LocalRotation = Rotations.FromEuler(-30, 180, 0),
        };
        var raised = dust.Add(new ParticleSystem { Settings = ParticleKinds.Dust with { Radius = 0.8f, PerSecond = 26 } });
        for (var time = 0f; time < seconds; time += Clock.FrameTime)
        {
            // Time gives the share of the way: after 1.3 of 2.6 seconds, a drive from 12 to 5.2 is
            // at 8.6.
            var x = from + (to - from) * time / seconds;
            var here = Land.On(x, Diorama.Land.RoadAt(x) + away);
            // Looks one unit ahead along the road for the heading. The sign makes this work in
            // both directions, but from and to must differ, or the heading would be a zero vector.
            var way = Land.On(x + MathF.Sign(to - from), Diorama.Land.RoadAt(x + MathF.Sign(to - from)) + away) - here;
            tank.SetPose(here, Rotations.Look(way, Land.NormalAt(here.X, here.Z)));
            yield return null;
        }
        raised.Stop();
    }

    private IEnumerator<Wait?> Fight()
    {
        // The shot at tank 3 leaves at about 2.39 seconds and lands at 2.69, just after that
        // tank's drive of 2.6 seconds has ended.
        yield return Wait.Seconds(1.95);
        while (true)
        {
            // Starting the routine does not wait for it, so this shell is still in the air when
            // the explosion below goes off. One round takes 2.44 seconds.
            StartRoutine(Shoot(Tanks[4], Tanks[2], 0.75f, 3.2f));
            yield return Wait.Seconds(0.28);
            Blasts.Explode(Tanks[3].Position + new Vector3(0, 0.7f, 0));
            yield return Wait.Seconds(0.16);
            StartRoutine(Shoot(Tanks[0], Tanks[3], 0.3f, 0.3f));
            yield return Wait.Seconds(2);
        }
    }

    private static IEnumerator<Wait?> Shoot(SceneObject from, SceneObject at, float seconds, float height)
    {
        var turret = from.Find("Turret")!;
        Blasts.Fire(turret);
        var start = turret.ToWorld(ToyTank.Muzzle);
        // The target is fixed at launch; a tank that moves on is not followed.
        var end = at.Position + new Vector3(0, 0.7f, 0);
        var shell = new SceneObject("Shell") { LocalPosition = start };
        shell.Add(new Trail
        {
            Time = 0.35f,
            Width = 0.22f,
            EndWidth = 0.2f,
            Colour = new Color(1, 0.9f, 0.68f, 0.95f),
            Glow = 0.5f,
        });
        shell.Add(new PointLight { Colour = new Color(1, 0.8f, 0.5f), Range = 3, Intensity = 1 });
        for (var time = 0f; time < seconds; time += Clock.FrameTime)
        {
            var share = time / seconds;
            // The added term is 0 at both ends and reaches exactly the given height halfway, as 4
            // * 0.5 * 0.5 is 1.
            shell.Position = Vector3.Lerp(start, end, share) + new Vector3(0, height * 4 * share * (1 - share), 0);
            yield return null;
        }
        // The last frame can leave the shell a little short, so the explosion uses the end point
        // and not the shell's position.
        shell.Destroy();
        Blasts.Explode(end);
    }
}
