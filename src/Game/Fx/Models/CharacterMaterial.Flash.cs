using static Varno.Game.VarnoMaterialProperty;

namespace Varno.Game;

/// <summary>Light on the edges of a model: a flash when it is hit, a blink while nothing can hurt it.</summary>
public partial class CharacterMaterial
{
    /// <summary>Frames that a blink is off, and on.</summary>
    private const int BlinkFrames = 2;
    /// <summary>Seconds from one flash to the next, however fast somebody shoots.</summary>
    private const float BetweenFlashes = 0.2f;

    private Callback? _flashed;
    private int _blink;
    private double _nextFlash;

    /// <summary>Flashes once. Answers the id of the flash, or of the one that runs already.</summary>
    public int Hurt(Callback? cb = null)
    {
        if (HurtTweenUid != -1) return HurtTweenUid;
        if (isCustomRender) return Done(cb);
        if (GameTime.Now < _nextFlash) return Done(cb);
        _nextFlash = GameTime.Now + BetweenFlashes;
        return Flash(HurtColor, HurtRimEnd, HurtTime, v => Write(i_RimMin, v), cb);
    }

    /// <summary>Blinks as long as a hero can't be hurt after a hit, and no longer: players trust it. Each hit begins it anew.</summary>
    public int Invincible(Callback? cb = null)
    {
        if (isCustomRender) return Done(cb);
        Tweens.Cancel(HurtTweenUid);
        _blink = 0;
        float thereAndBack = VarnoConst.PVE_IFRAME_DURATION * 0.001f;
        return Flash(VarnoMaterialProperty.Instance.IColor, 1, thereAndBack / 2, Blink, cb);
    }

    private void Blink(float _) => Write(i_RimMin, _blink++ / BlinkFrames % 2 == 0 ? HurtRimStart : HurtRimEnd);

    /// <summary>There and back, each way as long.</summary>
    private int Flash(Color color, float to, float seconds, Action<float> step, Callback? cb)
    {
        _flashed = cb;
        mpb!.Set(i_RimMax, HurtRimMax);
        mpb.Set(i_RimColor, color);
        mpb.Set(i_DissolveValue, DissolveEnd);
        return HurtTweenUid = Tweens.Value(SceneObject, 0, to, seconds, step).With(Ease.QuintIn).Repeat(Loop.PingPong, 1).OnComplete(EndFlash).Id;
    }

    private void EndFlash()
    {
        HurtTweenUid = -1;
        WriteRim();
        UpdatePropertyBlock();
        (Callback? cb, _flashed) = (_flashed, null);
        cb.CheckTargetToInvoke();
    }
}
