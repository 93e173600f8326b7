using Varno.Game.Account;
using Varno.Game.Controls;

namespace Varno.Game;

/// <summary>The first thing that a player sees: readies language and account, shows its pages one after the other, and goes on to the start-up.</summary>
public class VarnoSplashSwitcher : Component
{
    [Bound] protected VarnoSplash[] VarnoTitle = null!;

    private int i;

    protected override void OnStarted()
    {
        VarnoConst.Reader = VarnoDataManager.Reader = VarnoTextDataManager.Reader = VarnoDataReader.Instance;
        VarnoDataReader.Instance.ReadTextDataLocal();
        Texts.Setup();
        VesaPROManager.Instance.Init();
        StartRoutine(ShowPages());
    }

    protected override void OnFrame()
    {
        if (InputManager.IsGoOnPressed()) OnClickGoNextSplash();
    }

    private IEnumerator<Wait?> ShowPages()
    {
        for (; i < VarnoTitle.Length; i++) yield return Wait.For(VarnoTitle[i].Active());
        Scenes.Load(VarnoSceneManager.SCENE_NAME_BOOTUP);
    }

    public void OnClickGoNextSplash()
    {
        if (i < VarnoTitle.Length) VarnoTitle[i].JumpToNext();
    }
}

/// <summary>One page of the splash: it comes, stays and goes.</summary>
public class VarnoSplash : Component
{
    private const float Leave = 0.5f, GleamAfter = 0.7f, GleamTime = 0.24f, GleamPace = 0.13f;

    [TemplateField] public float activeTime = 0.8f, delay = 0.9f;
    [TemplateField] public bool canIgnore = true;
    /// <summary>A sound that begins with the page. It is over when it is over: whoever goes on hears the rest on the next one.</summary>
    [TemplateField] public string clipName = "";

    /// <summary>Light that runs over the maker's sign once, from one to the next.</summary>
    [Bound(Optional = true)] private Image[] gleams = [];

    private readonly CuePlayer _player = new();

    private CanvasGroup _group = null!;
    private bool jumpToNext;

    protected override void OnCreated()
    {
        _group = SceneObject.GetOrAdd<CanvasGroup>();
        _group.Alpha = 0;
    }

    public IEnumerator<Wait?> Active()
    {
        if (clipName.Length > 0)
        {
            _player.SetFile(Path.Combine(AppFiles.StreamingDir, "hca", clipName + ".hca"));
            _player.Volume = AudioManager.GetVol(AudioChannelType.Sound);
            _player.Start();
        }
        for (int i = 0; i < gleams.Length; i++)
        {
            Image gleam = gleams[i];
            Tweens.Value(gleam, 0, MathF.PI, GleamTime, part => gleam.Color = Color.White.Fade(MathF.Sin(part))).Delay(GleamAfter + GleamPace * i);
        }
        _group.TweenAlpha(1, activeTime).With(Ease.QuartOut).OnComplete(() => _group.TweenAlpha(0, Leave).Delay(delay).OnComplete(() => jumpToNext = true));
        while (!jumpToNext) yield return Wait.EndOfFrame;
        SceneObject.IsOn = false;
    }

    public void JumpToNext()
    {
        if (!canIgnore) return;
        Tweens.CancelOwner(SceneObject);
        jumpToNext = true;
    }
}
