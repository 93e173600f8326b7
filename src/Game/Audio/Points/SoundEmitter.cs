using Varno.Game.Stages;

namespace Varno.Game;

/// <summary>What kind of thing makes a sound, which decides how far it carries.</summary>
public enum VarnoSSType
{
    HIT, ENEMY, BOSS, PLAYER, PVE1, PVE2, PVE3, PVP1, PVP2, PVP3, PET, VEHICLE, EFFECT, WEAPON, SYSTEM, MAPOBJS, STAGEOBJS, BGM, SOUND, VOICE, MAX_TYPE,
}

/// <summary>Makes an object heard from where it is: knows how far away that is, and whether it can be heard at all.</summary>
public sealed partial class SoundEmitter : Component
{
    private const float fViewHalfDis = 10, VolumeAtHalf = 0.8f, Near = 13, Far = 16, BossRange = 28, BossHalfDis = 20;
    /// <summary>The blast of a story scene; a boss must not be louder than it.</summary>
    private const string StoryBlast = "fxstory_explode_000";

    public VarnoSSType SourceType { get; private set; }
    /// <summary>Beyond this it isn't heard.</summary>
    [TemplateField] public float MaxDistance { get; set; } = 12;
    /// <summary>Sounds from there instead of from its own object.</summary>
    [TemplateField] public Transform? HookObj { get; set; }
    public bool IsSounding { get; set; } = true;
    public float currentDis { get; set; }
    /// <summary>How loud it is from here, from 0 to 1.</summary>
    public float f_vol { get; set; } = 1;

    public void Initial(VarnoSSType type)
    {
        SourceType = type;
        MaxDistance = type switch
        {
            VarnoSSType.HIT or VarnoSSType.ENEMY or VarnoSSType.PET or VarnoSSType.EFFECT or VarnoSSType.MAPOBJS or VarnoSSType.STAGEOBJS => Near,
            <= VarnoSSType.PVP3 or VarnoSSType.SYSTEM => Far,
            _ => MaxDistance,
        };
        UpdateDistanceCall();
    }

    protected override void OnCreated() => AudioManager.Instance.RegisterSource(this);
    protected override void OnEnabled() => UpdateDistanceCall();
    protected override void OnFrame() => UpdateDistanceCall();

    protected override void OnRemoved()
    {
        if (!AudioManager.HasInstance) return;
        StopAll();
        AudioManager.Instance.UnRegisterSource(this);
    }

    /// <summary>Measures anew; for a sound that must come from where the object is right now.</summary>
    public void UpdateDistanceCall()
    {
        currentDis = Distance(Exists(HookObj) ? HookObj : Transform, SourceType == VarnoSSType.PLAYER ? IBattle.Current.Player : VarnoSceneManager.Instance.MainCamera?.Transform);
        // A boss is heard from the far end of its arena, and with it everything around, but rain grows no louder.
        bool arena = SourceType != VarnoSSType.BGM && AudioManager.Instance.IsBossAppear && currentDis <= BossRange;
        float range = arena ? BossRange : MaxDistance;
        f_vol = CalcHalfVolume(currentDis, range, arena ? BossHalfDis : fViewHalfDis);
        if (SceneObject.Name == StoryBlast && IBattle.Current.HasBoss) f_vol = LooseRandom.Range(80, 100) / 100f;
        if (IsSounding == (currentDis <= range)) return;
        IsSounding = !IsSounding;
        if (IsSounding) AudioManager.Instance.ReqPlay(this, seDic);
        else AudioManager.Instance.ReqStop(this, seDic);
    }

    /// <summary>Depth doesn't count; without anybody to hear, everything is near.</summary>
    private static float Distance(Transform from, Transform? to)
    {
        if (!Exists(to)) return 0;
        Vector3 way = from.Position - to.Position;
        return new Vector2(way.X, way.Y).Length();
    }

    /// <summary>Falls slowly up to the half distance, and from there evenly to nothing.</summary>
    public static float CalcHalfVolume(float distance, float range, float half = 0)
    {
        if (half == 0) half = fViewHalfDis;
        return distance <= half ? 1 - (1 - VolumeAtHalf) * distance / half : VolumeAtHalf * Math.Max(0, 1 - (distance - half) / (range - half));
    }
}
