namespace Varno.Battle;

// Most bosses fall from the sky. Some have thought of something better.
public abstract partial class BossController
{
    private const float Rises = 1.3f, Gathers = 1.05f, OfOnePart = 0.4f, Arch = 2.2f, BuildsUp = 1, FirstLight = 0.3f, SecondLight = 0.2f, StepsOut = 0.4f;

    private Action<float>? _gathers;
    /// <summary>Until he moves nobody knows how strong he is.</summary>
    private bool _hidesHealth;
    private bool _hangs;

    /// <summary>The stage wants to see him, or fights without that.</summary>
    protected bool IsCalled => _shown is not null || _stands || _isFree;

    /// <summary>He can be seen. While he can't, he has a place all the same.</summary>
    protected bool IsSeenHere { set => ModelTransform!.SceneObject.IsOn = value; }

    /// <summary>
    /// He comes in a way of his own. This phase takes the place of fall and landing; whatever it leads to must take no longer than they do, and end with phase 2, in which he is seen.
    /// Whoever comes late finds him in the fight: <see cref="StartFight"/> shows whatever the entrance has hidden.
    /// </summary>
    /// <param name="above">So high above his place it begins, and nothing pulls him down before the fight; less than 0 is below it.</param>
    protected Phase EntersBy<S>(S debut, string clip = "idle_loop", float above = 0) where S : struct, Enum
    {
        ComesFrom = above;
        Phase first = On(debut, clip).Enter(() => { if (above > 0 && !Motion.IgnoreGravity) _hangs = Motion.IgnoreGravity = true; });
        first.Then(2);
        return first;
    }

    /// <summary>He has been there all along, in a pose of his own, and moves when the stage wants to see him. "waits" behind his name in the stage brings him there from its start.</summary>
    protected Phase EntersWaiting<S>(S debut, string pose = "idle_loop", string moves = "debut") where S : struct, Enum
    {
        EntersBy(debut, pose).Enter(() => BattleInfoUI.Instance?.SetHiddenBossBar(_hidesHealth = true)).Until(() => IsCalled).Then(1);
        On(debut, 3).Then(StartFight);
        Phase wakes = On(debut, 1, moves).For(Rises);
        wakes.Then(2);
        return wakes;
    }

    /// <summary>He comes in parts: one after the other flies to its place, in an arch. Nobody meets them on the way.</summary>
    /// <param name="from">Where each begins, from its place.</param>
    /// <param name="cue">Heard whenever one is there.</param>
    protected Phase EntersInParts<S>(S debut, Transform[] parts, Func<int, Vector3> from, string cue) where S : struct, Enum
    {
        Vector3[] places = Array.ConvertAll(parts, static part => part.LocalPosition);
        float every = (Gathers - OfOnePart) / (parts.Length - 1);
        int there = 0;
        _gathers = passed =>
        {
            for (int i = 0; i < parts.Length; i++)
            {
                float left = 1 - Math.Clamp((passed - i * every) / OfOnePart, 0, 1);
                parts[i].LocalPosition = places[i] + from(i) * left + new Vector3(0, Arch * SteadyMath.Sin(left * MathF.PI), 0);
            }
        };
        return EntersBy(debut).Enter(() => { there = 0; _gathers(0); }).Each(() =>
        {
            int now = (int)((Seconds - OfOnePart) / every);
            if (now > there) Sound(cue);
            there = Math.Max(now, there);
        }).For(Gathers);
    }

    /// <summary>He rises from behind the street, which hides whatever of him is still below it.</summary>
    protected void EntersFromBelow<S>(S debut, string clip, string cue, float deep) where S : struct, Enum =>
        EntersBy(debut, clip, -deep).Enter(() => { IsBehindStreet = true; MoveTo(NowPos + deep * Vector3.UnitY, (int)(deep * 1000 / Rises)); Sound(cue); })
            .Until(Arrived).Then(() => { IsBehindStreet = false; Go(debut, 2); });

    /// <summary>Behind it no ground stops him.</summary>
    private bool IsBehindStreet
    {
        get;
        set
        {
            if (value == field) return;
            IsFlying = field = value;
            foreach (Figure figure in SceneObject.GetAllBelow<Figure>(includeOff: true)) figure.IsBehindGround = value;
        }
    }

    /// <summary>Out of nothing, on the spot or so high above it.</summary>
    protected Phase EntersFromNothing<S>(S debut, string cue, float above = 0) where S : struct, Enum
    {
        Phase comes = EntersBy(debut, above: above).Enter(() => { BuildUp(BuildsUp); Sound(cue); }).For(BuildsUp);
        comes.Then(2);
        return comes;
    }

    private void BuildUp(float seconds)
    {
        Look?.DisappearX();
        Look?.Appear(null, seconds);
    }

    /// <summary>On the spot, out of two lights.</summary>
    protected void EntersFromLights<S>(S debut, string cue) where S : struct, Enum
    {
        EntersBy(debut).Enter(() => { IsSeenHere = false; Effect("fxuse_light_door", NowPos); Sound(cue); }).For(FirstLight).Then(1);
        On(debut, 1, "idle_loop").Enter(() => Effect("fxuse_light_step", NowPos)).For(SecondLight).Then(4);
        On(debut, 4, "idle_loop").Enter(() => { IsSeenHere = true; BuildUp(StepsOut); }).For(StepsOut).Then(2);
    }

    /// <summary>A lamp of his own ("Lamp") is let down beside him.</summary>
    protected Phase LampComes<S>(S debut, int phase, SentPart lamp, Vector3 at, float from, float speed) where S : struct, Enum => On(debut, phase, "idle_loop").Enter(() =>
    {
        lamp.Put(At(at) + from * Vector3.UnitY);
        lamp.Send(At(at), speed);
    }).Until(() => lamp.Arrived);

    private void ShowParts()
    {
        if (InGame && _gathers is { } show && IsIn(_debut) && !_stands) show(Seconds);
    }

    /// <summary>His entrance is over, or was cut short.</summary>
    protected virtual void StartFight()
    {
        _gathers?.Invoke(float.MaxValue);
        IsSeenHere = true;
        IsBehindStreet = false;
        if (_hangs) (_hangs, Motion.IgnoreGravity) = (false, IsFlying);
        Body(BodySlot);
        Go(0, 0);
    }
}
