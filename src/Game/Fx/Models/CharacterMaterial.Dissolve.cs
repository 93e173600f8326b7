using static Varno.Game.VarnoMaterialProperty;

namespace Varno.Game;

/// <summary>Coming and going.</summary>
public partial class CharacterMaterial
{
    private int AppearTweenUid = -1, DisappearTweenUid = -1, HurtTweenUid = -1;

    /// <summary>Dissolves the model in; -1 takes its own time, 0 none. Answers the tween's id, or -1.</summary>
    public int Appear(Callback? cb = null, float overrideDissolveTime = -1)
    {
        if (!BeginAppear()) return Done(cb);
        Settle();
        float seconds = TimeOf(overrideDissolveTime);
        if (seconds <= 0)
        {
            SetDissolve(DissolveEnd);
            return Done(cb);
        }
        return AppearTweenUid = Run(DissolveEnd, seconds, SetDissolve, () =>
        {
            AppearTweenUid = -1;
            cb.CheckTargetToInvoke();
        });
    }

    /// <summary>Shows the model at once.</summary>
    public void AppearX()
    {
        if (!BeginAppear()) return;
        Settle();
        SetDissolve(DissolveEnd);
    }

    /// <summary>Dissolves the model out. Answers the tween's id, or -1.</summary>
    public int Disappear(Callback? cb = null, float overrideDissolveTime = -1)
    {
        if (EffectOBJ is not null) EffectOBJ.SceneObject.IsOn = false;
        if (isCustomRender) return Done(cb);
        ClearMaterialTween(true);
        return DisappearTweenUid = Run(DissolveStart, TimeOf(overrideDissolveTime), SetDissolve, () =>
        {
            DisappearTweenUid = -1;
            cb.CheckTargetToInvoke();
        });
    }

    /// <summary>Hides the model at once.</summary>
    public void DisappearX()
    {
        if (isCustomRender) return;
        ClearMaterialTween(true);
        SetDissolve(DissolveStart);
    }

    public float GetDissolveValue() => GetPropertyFloat(i_DissolveValue);

    public void ChangeDissolveTime(float time) => DissolveTime = time;
    public float GetDissolveModelHeight() => DissolveModelHeight;

    public void ChangeDissolveModelModelHeight(float height)
    {
        DissolveModelHeight = height;
        Write(i_DissolveModelHeight, height);
    }

    /// <summary>Ends whatever is on its way. With <paramref name="complete"/> it arrives first, and calls whom it would have called.</summary>
    public void ClearMaterialTween(bool complete)
    {
        End(ref AppearTweenUid, complete);
        End(ref DisappearTweenUid, complete);
        End(ref HurtTweenUid, complete);

        static void End(ref int uid, bool complete)
        {
            if (uid == -1) return;
            (int running, uid) = (uid, -1);
            Tweens.Cancel(running, complete);
        }
    }

    private bool BeginAppear()
    {
        if (EffectOBJ is not null) EffectOBJ.SceneObject.IsOn = true;
        return !isCustomRender;
    }

    /// <summary>Ends what runs, and takes back a flash that was cut short.</summary>
    private void Settle()
    {
        ClearMaterialTween(true);
        WriteRim();
    }

    private float TimeOf(float wanted) => wanted < 0 ? DissolveTime : wanted;

    private int Run(float to, float seconds, Action<float> step, Action done) => Tweens.Value(SceneObject, GetDissolveValue(), to, seconds, step).OnComplete(done).Id;

    private void SetDissolve(float value) => Write(i_DissolveValue, value);

    private void Write(int id, float value)
    {
        if (mpb is null) return;
        mpb.Set(id, value);
        UpdatePropertyBlock();
    }

    private static int Done(Callback? cb)
    {
        cb.CheckTargetToInvoke();
        return -1;
    }
}
