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
    private const float Leave = 0.5f;

    [TemplateField] public float activeTime = 0.8f, delay = 0.9f;
    [TemplateField] public bool canIgnore = true;

    private CanvasGroup _group = null!;
    private bool jumpToNext;

    protected override void OnCreated()
    {
        _group = SceneObject.GetOrAdd<CanvasGroup>();
        _group.Alpha = 0;
    }

    public IEnumerator<Wait?> Active()
    {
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
