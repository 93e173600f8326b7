namespace Varno.Engine;

/// <summary>Time, clips, events and pose of the layers.</summary>
public sealed partial class Animator
{
    private static readonly int Equip = NameHash.Of("fEquip");
    private static readonly string[] Weapons = ["normal", "buster", "spray", "sprayheavy", "saber", "dualgun", "mgun", "gatling", "launcher"];

    private void Enter(Layer l, ControllerState state, float normalizedTime)
    {
        RefreshMotions();
        l.State = state;
        l.Time = normalizedTime;
        l.HasEnded = false;
        l.Entered++;
        l.Motion = FindMotion(state);
    }

    private string[] Kin => (_figure ??= Figure.Of(SceneObject)).Shape.Kin;

    /// <summary>Other clips or another weapon change what plays, but not how far it is.</summary>
    private void RefreshMotions()
    {
        if (Controller is null || _version == Controller.Version && _weapon == Weapon) return;
        if (_version != Controller.Version) _motions.Clear();
        (_version, _weapon) = (Controller.Version, Weapon);
        foreach (Layer l in _layers)
            if (l.State is not null) l.Motion = FindMotion(l.State);
    }

    private Motion FindMotion(ControllerState state)
    {
        var key = (state.Hash, state.IsHeld ? _weapon : 0);
        if (_motions.TryGetValue(key, out Motion? known)) return known;
        AnimationClip[] first = Array.ConvertAll(state.Clips, Clip), then = Array.ConvertAll(state.Then, Clip);
        if (then.Length == 0 && first is [{ Loops: false } only] && only.Name.EndsWith("_start", StringComparison.Ordinal))
        {
            // A start clip gives way to its loop by itself.
            string loop = only.Name[..^6] + "_loop";
            if ((Controller!.Entry(loop) ?? ClipLibrary.Exact(Kin, loop)) is { } after) then = [after];
        }
        if (state.IsHeld && Weapons[_weapon] is "saber" or "mgun")                // the right hand holds these
            (first, then) = (Array.ConvertAll(first, c => c.OtherHand), Array.ConvertAll(then, c => c.OtherHand));
        return _motions[key] = new(first, then);
    }

    private AnimationClip Clip(string name)
    {
        name = WithWeapon(name);
        return Controller!.Entry(name) ?? ClipLibrary.Best(Kin, name);
    }

    private int Weapon => Math.Clamp((int)GetFloat(Equip), 0, Weapons.Length - 1);

    private string WithWeapon(string name) => name.Replace("{w}", Weapons[Weapon], StringComparison.Ordinal);

    /// <summary>Moves all layers on, calls what their clips call, and follows the transitions of the controller.</summary>
    internal void Advance(float seconds)
    {
        RefreshMotions();
        for (int i = 0; i < _layers.Count; i++)
        {
            Layer l = _layers[i];
            if (l.State is null) EnterDefault(l, i);
            if (l.State is null) continue;
            float pace = l.State.Pace != 0 ? GetFloat(l.State.Pace) : 1, from = l.Time;
            l.Time += seconds * Speed * pace / l.Motion.Lead.Length;
            CallEvents(l, from, l.Time);
            if (l.Time >= 1 && !l.HasEnded && l.State is { } ended)
            {
                l.HasEnded = true;
                if (ended.EndSet != 0) _ints[ended.EndSet] = ended.EndValue;
                if (ended.Next != 0 && FindState(ended.Next, i) is { } next) Enter(l, next, 0);
            }
        }
        FollowTransitions();
    }

    private void FollowTransitions()
    {
        if (Controller is null || Controller.Automatic.Count == 0) return;
        foreach (ControllerState s in Controller.Automatic)
        {
            if (_ints.GetValueOrDefault(s.When) != s.WhenValue) continue;
            bool triggered = _triggers.Remove(s.When);
            if (ReferenceEquals(At(s.Layer).State, s) && !triggered) continue;
            if (triggered) _ints.Remove(s.When);
            Enter(At(s.Layer), s, 0);
            break;
        }
    }

    private void CallEvents(Layer l, float from, float to)
    {
        var listener = new Listener(SceneObject, l);
        Motion motion = l.Motion;
        (AnimationClip clip, float start, float end) = motion.Before(from, to);
        ClipEvents.Pass(clip, start, end, clip.Plays, listener);
        if (listener.GoesOn && motion.After(from, to) is ({ } next, var nextStart, var nextEnd))
            ClipEvents.Pass(next, nextStart, nextEnd, next.Plays, listener);
    }

    internal void ApplyPose()
    {
        _figure ??= Figure.Of(SceneObject);
        if (_layers[0].State is null) return;
        Pose pose = Pose.Shared;
        pose.Clear(_figure.Nodes.Length);
        for (int i = 0; i < _layers.Count; i++)
        {
            Layer l = _layers[i];
            if (l.State is null) continue;
            if (i > 0) pose.Replace(l.Motion.Lead, _figure.Shape, l.Motion.Lead.TimeAt(l.Time), l.Weight);
            else l.Motion.AddTo(pose, _figure.Shape, l.Time, l.State.Blend != 0 ? GetFloat(l.State.Blend) : 0);
        }
        pose.Apply(_figure);
    }
}

/// <summary>Moves all animators, then what follows them; the frame loop calls it.</summary>
internal static class Animators
{
    public static readonly LiveList<Animator, SystemSlot<Animator>> All = new();
    public static readonly LiveList<Follower, SystemSlot<Follower>> Followers = new();

    static Animators() => Statics.OnReset(() => { All.Clear(); Followers.Clear(); });

    public static void Step()
    {
        All.Tidy();
        for (int i = 0, end = All.End; i < end; i++)
            if (All[i] is { IsRemoved: false } a)
                try
                {
                    a.Advance(GameTime.Delta);
                    if (a.IsWorking) a.ApplyPose();
                }
                catch (Exception e) { Log.Error($"the animator of \"{a.SceneObject.Name}\"", e); }
        Followers.Tidy();
        for (int i = 0, end = Followers.End; i < end; i++) Followers[i]?.Follow(GameTime.Delta);
    }
}
