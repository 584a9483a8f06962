using Ironvale.Content.Soldiers.Parts;
using Ironvale.Engine.Animation;
using Ironvale.Engine.Graphics;
using Ironvale.Infantry;
using static Ironvale.Engine.Objects.Template;

namespace Ironvale.Content.Soldiers;

/// <summary>Builds the render models of soldiers: a skeleton with rigid parts, eleven jointed bodies, and an animator.</summary>
/// <remarks>
/// Each model is a template in this folder, such as <see cref="Terrorists.Raider"/>, and <see cref="SoldierModels.All"/> has them
/// by number. The animator has one of the graphs of <see cref="SoldierMoves"/>, whose parameters, layers and states have the
/// names that the soldiers' code uses. A weapon is held when it is put on the bone of <see cref="BoneRole.RightHand"/> without a
/// rotation. At first the bodies are kinematic and the colliders are triggers, and both follow the bones. To make the soldier
/// fall, switch the animator off, then make the bodies dynamic and the colliders solid. To make the soldier stand up, do the
/// reverse.
/// </remarks>
internal static class SoldierModel
{
    // Heads are larger than real ones, like those of toy figures.
    private const float HeadSize = 1.12f;

    public static Template Template(string name, SoldierLook look) => new(name, model => Build(model, look));

    private static void Build(SceneObject model, SoldierLook look)
    {
        SoldierBones.Build(model);
        Dress(model, look);
        model.Find(SoldierBones.Head)!.LocalScale = new Vector3(HeadSize);
        SoldierLimbs.Add(model);
        model.Add<SoldierRender>();
        model.Add(new Animator { Graph = look.Moves, Skeleton = SoldierBones.Skeleton, IsAlwaysPosed = false });
        model.Add<LookAt>();
    }

    private static void Dress(SceneObject model, SoldierLook look)
    {
        var name = model.Name;
        Show(SoldierBones.Spine, Share(() => BuildTrunk(name, look)));
        Show(SoldierBones.Head, Share(() => Build($"{name}'s head", new MeshBuilder().BareHead(look.Skin), look.Head)));
        if (look.LeftHand is { } carried)
        {
            new SceneObject("Carried", model.Find(SoldierBones.LeftHand))
                .Add(new MeshRenderer { Mesh = Share(() => Build($"what {name} carries", new MeshBuilder(), carried)) });
        }

        var sleeves = look.Sleeves ?? look.Coat;
        foreach (var (bone, mesh, paint) in (ReadOnlySpan<(string, Mesh, int)>)
        [
            (SoldierBones.Hips, Figure.Hips, look.Trousers),
            (SoldierBones.LeftArm, Figure.Arm, sleeves),
            (SoldierBones.RightArm, Figure.Arm, sleeves),
            (SoldierBones.LeftForearm, Figure.Forearm, look.HasShortSleeves ? look.Skin : sleeves),
            (SoldierBones.RightForearm, Figure.Forearm, look.HasShortSleeves ? look.Skin : sleeves),
            (SoldierBones.LeftHand, Figure.Hand, look.Gloves ?? look.Skin),
            (SoldierBones.RightHand, Figure.Hand, look.Gloves ?? look.Skin),
            (SoldierBones.LeftLeg, Figure.Thigh, look.Trousers),
            (SoldierBones.RightLeg, Figure.Thigh, look.Trousers),
            (SoldierBones.LeftShin, Figure.Shin, look.Trousers),
            (SoldierBones.RightShin, Figure.Shin, look.Trousers),
            (SoldierBones.LeftFoot, Figure.Boot, look.Boots),
            (SoldierBones.RightFoot, Figure.Boot, look.Boots),
        ])
            Show(bone, mesh, paint);

        void Show(string bone, Mesh mesh, int paint = 0xFFFFFF) =>
            model.Find(bone)!.Add(new MeshRenderer { Mesh = mesh, Paint = Color.FromRgb(paint) });
    }

    private static Mesh BuildTrunk(string name, SoldierLook look)
    {
        var trunk = new MeshBuilder().Trunk(look.Coat);
        if (look.Chest is { } wear)
        {
            // The shapes of equipment fit a narrower trunk, so they are enlarged for this one.
            trunk.Placed(Matrix4x4.CreateScale(1.1f, 1, 1.08f)).Add(Build("gear", new MeshBuilder(), wear)).Home();
        }
        return trunk.Build($"{name}'s trunk");
    }

    private static Mesh Build(string name, MeshBuilder from, Action<MeshBuilder> more)
    {
        more(from);
        return from.Build(name);
    }
}
