namespace Varno.Engine;

/// <summary>Time, clips, events and pose of the layers.</summary>
public sealed partial class Animator
{
    private static readonly int Equip = NameHash.Of("fEquip");
    private static readonly string[] Weapons = ["normal", "buster", "spray", "sprayheavy", "saber", "dualgun", "mgun", "gatling", "launcher"];

    private void Enter(Layer l, ControllerState state, int layer, float normalizedTime)
    {
        if (l.State is not null)
            foreach (StateBehaviour b in l.Behaviours) b.OnExit(this, Current(layer), layer);
        l.State = state;
        l.Time = normalizedTime;
        l.HasEnded = false;
        FindClips(l);
        l.Behaviours = BehavioursOf(state);
        foreach (StateBehaviour b in l.Behaviours) b.OnEnter(this, Current(layer), layer);
    }

    private StateBehaviour[] BehavioursOf(ControllerState state)
    {
        if (state.Behaviours.Count == 0) return [];
        if (!_behaviours.TryGetValue(state.Hash, out StateBehaviour[]? own))
            _behaviours[state.Hash] = own = [.. state.Behaviours.Select(t => (StateBehaviour)Activator.CreateInstance(t)!)];
        return own;
    }

    /// <summary>The code that runs with the states, if any of it is of that class.</summary>
    public T? GetBehaviour<T>() where T : StateBehaviour
    {
        foreach (ControllerState s in Controller?.States.Values ?? Enumerable.Empty<ControllerState>())
            if (BehavioursOf(s).OfType<T>().FirstOrDefault() is { } found) return found;
        return null;
    }

    private void FindClips(Layer l)
    {
        string[] names = l.State!.Clips;
        l.First = l.Second = l.Third = Clip(names[0]);
        l.Then = null;
        if (l.State.Blend != 0) (l.Second, l.Third) = (Clip(names[1]), Clip(names[2]));
        else if (names.Length == 2) l.Then = Clip(names[1]);
        else if (names[0].EndsWith("_start", StringComparison.Ordinal) && !l.First.Loops)
        {
            // A start clip gives way to its loop by itself.
            string loop = names[0][..^6] + "_loop";
            l.Then = Controller?.Entry(WithWeapon(loop)) ?? ClipLibrary.Authored(Family, WithWeapon(loop));
        }
        _version = Controller!.Version;
    }

    private string Family => (_figure ??= Figure.Of(SceneObject)).Family;

    private AnimationClip Clip(string name)
    {
        name = WithWeapon(name);
        return Controller?.Entry(name) ?? ClipLibrary.Best(Family, name);
    }

    private string WithWeapon(string name) =>
        name.Contains("{w}") ? name.Replace("{w}", Weapons[Math.Clamp((int)GetFloat(Equip), 0, Weapons.Length - 1)]) : name;

    /// <summary>Moves all layers on, calls what their clips call, and follows the transitions of the controller.</summary>
    internal void Advance(float seconds)
    {
        for (int i = 0; i < _layers.Count; i++)
        {
            Layer l = _layers[i];
            if (l.State is null) EnterDefault(l, i);
            if (l.State is null) continue;
            if (_version != Controller!.Version) FindClips(l);
            float pace = l.State.Pace != 0 ? GetFloat(l.State.Pace) : 1, from = l.Time;
            l.Time += seconds * Speed * pace / l.First.Length;
            CallEvents(l, from);
            foreach (StateBehaviour b in l.Behaviours)
            {
                b.OnUpdate(this, Current(i), i);
                b.OnMove(this, Current(i), i);
            }
            if (l.Time >= 1 && !l.HasEnded && l.State is { } ended)
            {
                l.HasEnded = true;
                if (ended.EndSet != 0) _ints[ended.EndSet] = ended.EndValue;
                if (ended.Next != 0 && FindState(ended.Next, i) is { } next) Enter(l, next, i, 0);
            }
        }
        FollowTransitions();
    }

    private void FollowTransitions()
    {
        if (Controller is null || Controller.Automatic.Count == 0) return;
        foreach (ControllerState s in Controller.Automatic)
        {
            if (_ints.GetValueOrDefault(s.When, s.WhenValue == 0 ? 0 : int.MinValue) != s.WhenValue) continue;
            Layer l = At(s.Layer);
            if (ReferenceEquals(l.State, s) && !_triggered) continue;
            Enter(l, s, s.Layer, 0);
            if (_triggered) _ints.Remove(s.When);
            break;
        }
        _triggered = false;
    }

    /// <summary>Every event between two times, once, in order, also over several plays.</summary>
    private void CallEvents(Layer l, float from)
    {
        AnimationClip clip = l.Then is not null && from >= 1 ? l.Then : l.First;
        if (clip.Events.Count == 0 || l.Time <= from) return;
        float to = l.Time;
        if (!clip.Loops && from > 1) return;
        ControllerState? state = l.State;
        int lastPlay = clip.Loops ? (int)MathF.Floor(to) : 0;
        for (int play = clip.Loops ? (int)MathF.Floor(from) : 0; play <= lastPlay; play++)
            foreach (ClipEvent e in clip.Events)
            {
                float at = play + e.Time / clip.Length;
                // The first moment of a play belongs to it; after that, what was passed since the last frame.
                if (at > to || at < from || at == from && from != 0) continue;
                SendEvent(e);
                if (!ReferenceEquals(l.State, state)) return;
            }
    }

    private void SendEvent(ClipEvent e)
    {
        List<Component> receivers = SceneObject.Components;
        for (int i = 0; i < receivers.Count; i++)
        {
            if (receivers[i].IsRemoved || NamedOperations.ParameterOf(receivers[i].GetType(), e.Function) is not { } wanted) continue;
            object? value = wanted == typeof(string) ? e.Text : wanted == typeof(float) ? e.Float : wanted == typeof(int) ? e.Int : wanted == typeof(ClipEvent) ? e : e.Object;
            try { NamedOperations.Call(receivers[i], e.Function, value); }
            catch (Exception x) { Log.Error($"{e.Function}, called by a clip", x); }
        }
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
            if (i > 0) pose.Replace(l.First, _figure.Shape, l.First.TimeAt(l.Time), l.Weight);
            else if (l.State.Blend != 0) AddBlend(pose, l);
            else if (l.Then is { } then && l.Time >= 1) pose.Add(then, _figure.Shape, then.TimeAt((l.Time - 1) * l.First.Length / then.Length), 1);
            else pose.Add(l.First, _figure.Shape, l.First.TimeAt(l.Time), 1);
        }
        pose.Apply(_figure);
    }

    /// <summary>0 is the first clip, 0.5 the second, 1 the third.</summary>
    private void AddBlend(Pose pose, Layer l)
    {
        float at = Math.Clamp(GetFloat(l.State!.Blend), 0, 1) * 2, time = l.First.TimeAt(l.Time);
        (AnimationClip a, AnimationClip b, float share) = at < 1 ? (l.First, l.Second, at) : (l.Second, l.Third, at - 1);
        if (share < 1) pose.Add(a, _figure!.Shape, time, 1 - share);
        if (share > 0) pose.Add(b, _figure!.Shape, time, share);
    }
}

/// <summary>Moves all animators, clip players and armatures, then what follows them; the frame loop calls it.</summary>
internal static class Animators
{
    public static readonly LiveList<Animator, SystemSlot<Animator>> All = new();
    public static readonly LiveList<ClipPlayer, SystemSlot<ClipPlayer>> Players = new();
    public static readonly LiveList<Follower, SystemSlot<Follower>> Followers = new();

    static Animators() => Statics.OnReset(() => { All.Clear(); Players.Clear(); Followers.Clear(); });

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
        Players.Tidy();
        for (int i = 0, end = Players.End; i < end; i++) Players[i]?.Advance(GameTime.Delta);
        Followers.Tidy();
        for (int i = 0, end = Followers.End; i < end; i++) Followers[i]?.Follow(GameTime.Delta);
    }
}

/// <summary>Code that runs with a state.</summary>
public abstract class StateBehaviour
{
    /// <summary>The state has begun.</summary>
    public virtual void OnEnter(Animator animator, StateInfo state, int layer) { }
    /// <summary>Once a frame.</summary>
    public virtual void OnUpdate(Animator animator, StateInfo state, int layer) { }
    /// <summary>Once a frame, for movement that the clip asks of the whole object.</summary>
    public virtual void OnMove(Animator animator, StateInfo state, int layer) { }
    /// <summary>Another state takes its place.</summary>
    public virtual void OnExit(Animator animator, StateInfo state, int layer) { }
}
