namespace Varno.Battle;

/// <summary>On ice a hero slides on when he stops, and down when it slopes.</summary>
public sealed class IceSlide(VarnoCharacter hero)
{
    /// <summary>Flatter ice counts as level, in degrees.</summary>
    private const float Level = 10;

    private bool _slides, _sameWay;
    /// <summary>In units a second, and the part of it that each tick leaves.</summary>
    private float _speed, _keeps = 1;

    internal void Forget() => (_slides, _sameWay, _speed) = (false, false, 0);
    internal void Leave() => _speed = 0;

    private StageSceneObjParam? Below(out float slope, out Vector2 normal)
    {
        Hit2D ground = hero.Motion.Ground;
        normal = ground.Normal;
        slope = ground.Found ? MathF.Abs(FloatMath.SignedAngle(Vector2.UnitY, normal)) : 0;
        return ground.Found && ground.Collider!.SceneObject.GetAbove<StageSceneObjParam>() is { IsIceBlock: true } ice ? ice : null;
    }

    /// <summary>Stops him, unless he stands on ice: there his speed becomes a slide.</summary>
    internal void Stop()
    {
        if (Below(out float slope, out _) is { } ice && slope < Level) (_slides, _keeps) = (true, ice.fIceSliderParam);
        if (_slides) _speed = hero.Motion.Velocity.x * 0.001f;
        hero.Motion.Velocity.x = 0;
    }

    /// <summary>What the ground does to whoever stands or walks on it.</summary>
    internal void Touch(bool walks)
    {
        if (Below(out float slope, out Vector2 normal) is not { } ice) return;
        if (slope <= Level)
        {
            if (_speed != 0) (_slides, _keeps) = (true, ice.fIceSliderParam);
            return;
        }
        _slides = false;
        VInt3 speed = hero.Motion.Velocity;
        var fall = new Vector2(0, speed.y * 0.001f);
        float down = (fall - normal * Vector2.Dot(fall, normal)).X, way = speed.x * 0.001f;
        if (!walks || down < 0 == way < 0 && _sameWay) _speed += down;
        else if (down < 0 == way < 0) (_speed, _sameWay) = (down, true);
        // Uphill on ice he hardly gets on.
        else (_speed, _sameWay) = ((down > 0 ? 1 : -1) - way, false);
        hero.Motion.Slide = new VInt(_speed).i;
    }

    /// <summary>Once a tick: the slide fades, and ends with whatever else he does.</summary>
    internal void Glide()
    {
        if (hero.CurMainStatus is not (MainStatus.IDLE or MainStatus.WALK or MainStatus.DASH))
        {
            (_slides, _speed) = (false, 0);
            return;
        }
        if (!_slides) return;
        _speed *= _keeps;
        int push = new VInt(_speed).i;
        hero.Motion.Slide = push;
        _slides = push != 0;
    }
}
