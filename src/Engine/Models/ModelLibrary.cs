/*
 * Keeps the rigs and controllers read from text and turns a rig into a tree of scene objects on
 * first request. Reading stores rigs by name, or parks a whole file while a base rig is absent and
 * reads it again once that rig arrives. Build looks for a finished template first, then assembles
 * one from the rig: nodes, then the figure that poses them, then the components of the root. Rigs
 * and controllers outlive a reset of the game, whereas templates are dropped and built anew. Names
 * match without regard to case.
 */
using System.Numerics;

namespace Varno.Engine;

/// <summary>Marks a component that every model brings along.</summary>
[AttributeUsage(AttributeTargets.Class, Inherited = false)]
public sealed class OnEveryModelAttribute : Attribute;

/// <summary>Models by name: a rig becomes a tree of objects, ready to copy.</summary>
public static class ModelLibrary
{
    [OutlivesReset("assets are the same for every game")]
    private static readonly Dictionary<string, Rig> _rigs = new(StringComparer.OrdinalIgnoreCase);
    [OutlivesReset("assets are the same for every game")]
    private static readonly Dictionary<string, AnimatorController> _controllers = new(StringComparer.OrdinalIgnoreCase);
    /// <summary>Files that wait for a rig, by its name.</summary>
    [OutlivesReset("assets are the same for every game")]
    private static readonly Dictionary<string, List<(string File, string Text)>> Early = new(StringComparer.OrdinalIgnoreCase);
    private static readonly Dictionary<string, SceneObject> Built = new(StringComparer.OrdinalIgnoreCase);

    /// <summary>
    /// Go through this and not the field, so that late assets are read before any lookup or write.
    /// </summary>
    private static Dictionary<string, Rig> Rigs => Ready(_rigs);
    private static Dictionary<string, AnimatorController> Controllers => Ready(_controllers);

    private static T Ready<T>(T assets)
    {
        LateAssets.Read();
        return assets;
    }

    /// <summary>
    /// Templates are scene objects, not plain assets, so a reset empties them while the rigs they
    /// came from stay.
    /// </summary>
    static ModelLibrary() => Statics.OnReset(Built.Clear);

    /// <summary>Adds the rigs of a file. One that stands on a rig which isn't there yet waits for it: bundles arrive in any order.</summary>
    public static void ReadRigs(string file, string text, Action<string>? fault = null)
    {
        string? missing = null;
        // Once a base is missing, further messages are held back: they may only follow from the
        // gap, and the file will be read again.
        List<Rig> rigs = RigText.Read(file, text, name => Rigs.GetValueOrDefault(name) ?? Miss(name), message => { if (missing is null) (fault ?? Log.Error)(message); });
        if (missing is not null)
        {
            // The file waits under the first missing name only. If it lacks A and B, it is read
            // again when A comes and then waits for B.
            if (!Early.TryGetValue(missing, out var waiting)) Early[missing] = waiting = [];
            waiting.Add((file, text));
            return;
        }
        // All rigs go in before any waiting file is read again, since such a file may need several
        // of them.
        foreach (Rig rig in rigs) Rigs[rig.Name] = rig;
        // Remove takes the list out before the loop over it, so a file that has to wait again
        // joins another list and leaves this one unchanged.
        foreach (Rig rig in rigs)
            if (Early.Remove(rig.Name, out var waiting))
                foreach (var early in waiting) ReadRigs(early.File, early.Text, fault);

        Rig? Miss(string name)
        {
            missing ??= name;
            return null;
        }
    }

    /// <summary>Adds the controllers of a file.</summary>
    public static void ReadControllers(string file, string text, Action<string>? fault = null)
    {
        foreach (AnimatorController c in ControllerText.Read(file, text, fault ?? Log.Error)) Controllers[c.Name] = c;
    }

    /// <summary>A controller by name, or null.</summary>
    public static AnimatorController? Controller(string name) => Controllers.GetValueOrDefault(name);

    /// <summary>All names.</summary>
    public static IReadOnlyCollection<string> Names => Rigs.Keys;

    /// <summary>The template of a model; copy it. Null when there is none of that name.</summary>
    public static SceneObject? Build(string name)
    {
        // A template that has been destroyed since is not handed out; a new one takes its place.
        if (Built.TryGetValue(name, out SceneObject? template) && EngineObject.Exists(template)) return template;
        if (!Rigs.TryGetValue(name, out Rig? rig)) return null;
        return Built[name] = Build(rig);
    }

    private static SceneObject Build(Rig rig)
    {
        SceneObject root = SceneObject.Loose(rig.Name, new Transform(), 0, true);
        var nodes = new Transform[rig.Nodes.Count];
        // Parents must precede their children in the rig: a node with parent 2 takes nodes[2],
        // which is filled only if 2 came earlier. A negative parent hangs the node on the root.
        for (int i = 0; i < nodes.Length; i++)
        {
            RigNode node = rig.Nodes[i];
            SceneObject o = SceneObject.Loose(node.Name, new Transform(), 0, !node.IsOff);
            nodes[i] = o.Transform;
            (node.Parent < 0 ? root.Transform : nodes[node.Parent]).Adopt(o.Transform);
            o.Transform.LocalPosition = node.At;
            o.Transform.LocalRotation = Rotations.Euler(node.Turn);
            if (node.Solids.Count > 0) o.Add<SkinnedRenderer>();
            if (node.Pictures.Count > 0) AddPictures(o, node);
            if (node.Swing is { } swing)
            {
                SpringNode spring = o.Add<SpringNode>();
                (spring.Tip, spring.Stiffness, spring.Damping) = (swing.Tip, swing.Stiffness, swing.Damping);
            }
            // Game code finds them by their exact names.
            foreach ((string effect, Vector3 at) in node.Effects)
            {
                SceneObject copy = EffectLibrary.Build(effect).CopyInto(o.Transform);
                (copy.Name, copy.Transform.LocalPosition) = (effect, at);
            }
        }
        var figure = root.Add<Figure>();
        figure.Nodes = nodes;
        // These arrays run parallel to the nodes, because a pose pairs them by index. The turns
        // come from the same Euler conversion as above, so an empty pose gives back the built
        // stance.
        figure.Shape = new([.. rig.Nodes.Select(n => n.Name)], [.. rig.Nodes.Select(n => n.At)], [.. rig.Nodes.Select(n => Rotations.Euler(n.Turn))], [.. rig.Nodes.Select(_ => Vector3.One)])
        {
            Kin = rig.Kin, Rig = rig, Soles = [.. rig.Nodes.SelectMany((n, i) => n.Soles.Select(point => (i, point)))],
        };
        figure.Looks = [.. rig.Looks.Select(changes =>
        {
            // Each look starts from a copy, so the rig's colours stay as they are; a look that
            // changes only colour 3 keeps the others.
            Vector4[] colors = [.. rig.Colors];
            foreach ((int color, Vector4 value) in changes) colors[color] = value;
            return new ColorSheet(colors);
        })];
        foreach (Type type in ComponentTypes.Marked<OnEveryModelAttribute>()) root.Add(type);
        // An unknown controller name still gives the animator a controller, one that carries just
        // that name.
        if (rig.Controller.Length > 0) root.Add<Animator>().Controller = Controller(rig.Controller) ?? new() { Name = rig.Controller };
        return root;
    }

    private static void AddPictures(SceneObject o, RigNode node)
    {
        var slot = o.Add<PictureSlot>();
        slot.Pictures = new SceneObject[node.Pictures.Count];
        for (int i = 0; i < slot.Pictures.Length; i++)
        {
            RigPicture p = node.Pictures[i];
            // Only the first picture starts switched on, which agrees with the slot's initial
            // index of 0 without a call to Show.
            SceneObject picture = SceneObject.Loose(p.Name, new Transform(), 0, i == 0);
            o.Transform.Adopt(picture.Transform);
            picture.Transform.LocalPosition = new(p.At, 0);
            picture.Add<SpriteRenderer>().Size = p.Size;
            picture.Get<SpriteRenderer>()!.SpriteName = p.Name;
            slot.Pictures[i] = picture;
        }
    }
}
