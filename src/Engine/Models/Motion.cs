namespace Varno.Engine;

/// <summary>The clips of one state, for one model and weapon: one, or three to aim between, and those that follow when it has played once.</summary>
internal sealed class Motion(AnimationClip[] first, AnimationClip[] then)
{
    /// <summary>It sets the pace: the state's time counts its plays.</summary>
    public AnimationClip Lead => first[0];

    public AnimationClip ClipAt(float time) => time >= 1 && then.Length > 0 ? then[0] : first[0];

    /// <summary>Poses the model; of three clips, <paramref name="aim"/> 0 is the first, 0.5 the second and 1 the third.</summary>
    public void AddTo(Pose pose, FigureShape shape, float time, float aim)
    {
        bool follows = time >= 1 && then.Length > 0;
        AnimationClip[] clips = follows ? then : first;
        float seconds = clips[0].TimeAt(follows ? (time - 1) * Lead.Length / clips[0].Length : time);
        if (clips.Length == 1)
        {
            pose.Add(clips[0], shape, seconds, 1);
            return;
        }
        float at = Math.Clamp(aim, 0, 1) * 2;
        int lower = at < 1 ? 0 : 1;
        if (at - lower < 1) pose.Add(clips[lower], shape, seconds, 1 - (at - lower));
        if (at - lower > 0) pose.Add(clips[lower + 1], shape, seconds, at - lower);
    }

    /// <summary>The clip and the span of its plays that lie between two times of the state; the second is empty while it has no part in them.</summary>
    public (AnimationClip Clip, float From, float To) Before(float from, float to) => (Lead, from, then.Length > 0 ? Math.Min(to, 1) : to);

    /// <inheritdoc cref="Before"/>
    public (AnimationClip? Clip, float From, float To) After(float from, float to)
    {
        if (then.Length == 0 || to <= 1) return default;
        float pace = Lead.Length / then[0].Length;
        return (then[0], (Math.Max(from, 1) - 1) * pace, (to - 1) * pace);
    }
}
