namespace Varno.Battle;

/// <summary>The end of a stage: the camera goes close to the hero, who shows that he has won.</summary>
public sealed partial class CameraControl
{
    private const float ClosestZ = -18, NarrowestFov = 15, Stays = -1;

    private Routine? _zoom;

    private static VarnoCharacter? Hero => VarnoBattleUtility.CurrentCharacter is { } hero && Exists(hero) ? hero : null;

    private static IEnumerator<Wait?> WaitPlayerReborn()
    {
        while (Hero is { } hero && hero.IsDead()) yield return CoroutineDefine._waitForEndOfFrame;
    }

    private IEnumerator<Wait?> RoomInPosCoroutine(EventManager.StageCameraFocus p)
    {
        yield return Wait.For(WaitPlayerReborn());
        if (Hero is { UsingVehicle: true })
        {
            _zoom = null;
            GenericEventManager.Instance.NotifyEvent(EventManager.ID.STAGE_END_REPORT);
            yield break;
        }
        // From here on nobody follows the hero any more.
        ComponentEnabled = false;
        float fov = _camera.FieldOfView, close = Math.Max(p.fRoomInFov, NarrowestFov);
        Vector3 back = Transform.Position, goal = new(p.roominpos.X, p.roominpos.Y, ClosestZ);
        // A window that gets narrower meanwhile shows him, too.
        this.HearAlways(EventManager.ID.UPDATE_RESOLUTION, () => Transform.Position = WithinStage(goal with { Z = Transform.Position.Z }, _camera.FieldOfView));
        yield return Wait.For(Zoom(back, goal, fov, close, p.fRoomInTime));
        yield return Wait.For(WaitPlayerReborn());
        if (!p.bDontPlayMotion) yield return Wait.For(ShowVictory());
        yield return Wait.For(WaitPlayerReborn());
        if (p.fRoomOutTime == Stays) yield return Wait.For(StageUpdate.WaitGamePauseProcessTime(1));
        else yield return Wait.For(Zoom(goal, back, close, fov, p.fRoomOutTime));
        _zoom = null;
        if (p.bCallStageEnd) GenericEventManager.Instance.NotifyEvent(EventManager.ID.STAGE_END_REPORT);
    }

    /// <summary>Where it sees nothing beyond the ends of the stage, from so near.</summary>
    private Vector3 WithinStage(Vector3 place, float fov)
    {
        float high = HalfSeen(fov, place.Z), wide = high * _camera.Aspect;
        // Some rooms are seen a little higher or lower, from near as from far.
        return new(Between(place.X, CameraMinRangeX + wide, CameraMaxRangeX - wide), Seen(Between(place.Y - VerticalOffset, CameraMinRangeY + high, CameraMaxRangeY - high), CameraMinRangeY + high), place.Z);

        static float Between(float at, float least, float most) => least > most ? at : Math.Clamp(at, least, most);
    }

    private IEnumerator<Wait?> Zoom(Vector3 from, Vector3 to, float fromFov, float toFov, float seconds)
    {
        for (float passed = 0; passed < seconds;)
        {
            passed += StageUpdate.Passed;
            float part = Math.Min(1, passed / seconds);
            float fov = float.Lerp(fromFov, toFov, part);
            Transform.Position = WithinStage(Vector3.Lerp(from, to, part), fov);
            _camera.FieldOfView = fov;
            Shaders.SetGlobal(FovId, _camera.FieldOfView);
            yield return null;
        }
    }

    /// <summary>Until the pose has played. Whoever was thrown out of it begins again; whoever dies is waited for.</summary>
    private static IEnumerator<Wait?> ShowVictory()
    {
        bool plays = true;
        void End() => plays = false;
        Hero?.SetWinPose(End);
        while (plays && Hero is { } hero && !hero.IsDead())
        {
            if (!hero.CheckActStatus((int)MainStatus.TELEPORT_OUT, (int)SubStatus.WIN_POSE)) hero.SetWinPose(End);
            yield return CoroutineDefine._waitForEndOfFrame;
        }
    }
}
