namespace Varno.Game.Tests;

/// <summary>A battle scene with a camera at its middle and things that sound around it.</summary>
public abstract class Arena : ServedGame
{
    protected const string Sheet = "BattleSE", Shot = "bt_getitem02", Hum = "bt_bl_charge_lp", HumEnd = "bt_bl_charge_stop";

    protected Arena()
    {
        Start();
        bool there = false;
        VarnoSceneManager.Instance.AdditiveScene(VarnoSceneManager.SCENE_NAME_STAGE_TEST, () => there = true);
        Until(() => there);
        UIManager.Instance.CloseLoadingUI(null);
        Until(() => !UIManager.Instance.IsLoading);
        VarnoSceneManager.Instance.MainCamera = new SceneObject("eyes").Add<Camera>();
    }

    /// <summary>Something that sounds, so many units away.</summary>
    protected static SoundEmitter Thing(float away, VarnoSSType type = VarnoSSType.ENEMY)
    {
        var o = new SceneObject("thing");
        o.Transform.Position = new(away, 0, 5);
        SoundEmitter source = o.Add<SoundEmitter>();
        source.Initial(type);
        return source;
    }

    protected static void Move(SoundEmitter thing, float away)
    {
        thing.Transform.Position = new(away, 0, 5);
        Frames(3);
    }

    protected static bool Sounds(Playback sound) => sound.Status != PlaybackStatus.Removed;

    /// <summary>How many of the shared players nobody uses.</summary>
    protected static int FreePoints()
    {
        int free = 0;
        var seen = new HashSet<SoundPoint>();
        while (AudioManager.Instance.GetAPoint() is { } point && seen.Add(point)) free++;
        return free;
    }
}
