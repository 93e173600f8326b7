namespace Varno.Battle;

/// <summary>What the stage tells the camera.</summary>
public sealed partial class CameraControl
{
    private const int BackToBefore = 5;
    private const float Near = 0.05f;
    /// <summary>What becomes of the stage's pace where a great fight begins, and for how long by its own clock.</summary>
    private const float SlowPace = 0.1f, SlowTime = 0.2f;

    /// <summary>Range, way back, speed and height before the last change: one step back is kept.</summary>
    private (LockRange Range, int NoBack, float Speed, float Offset) _before = (new(0, 1000, 0, 1000), 0, 30, 0);

    private void EventLockRange(EventManager.LockRangeParam p)
    {
        switch (p.nMode)
        {
            case 0: SetRange(p); break;
            case 1: Widen(p); break;
            case 2: MoveEdges(p.vDir ?? default, (RangeEnds)(p.nNoBack ?? 0)); break;
            case 3: KeepWhatIsSeen(); break;
        }
    }

    private void SetRange(EventManager.LockRangeParam p)
    {
        var before = (CurrentLockRange, _noBack, fSpeed, VerticalOffset);
        (CurrentLockRange.MinX, CurrentLockRange.MaxX) = LockRange.Inside(p.fMinX, p.fMaxX, _halfWidth);
        CurrentLockRange.SetHeight(p.fMinY, p.fMaxY, _halfHeight);
        (_noBack, fSpeed, VerticalOffset) = (p.nNoBack ?? 0, p.fSpeed ?? fSpeed, p.fOY ?? VerticalOffset);
        if (_noBack == BackToBefore) (CurrentLockRange, _noBack, fSpeed, VerticalOffset) = _before;
        else _before = before;

        // The frame begins where the camera is, and the next steps draw it into the new range.
        if (CurrentCameraEvent == CameraEvent.None) _focusArea = AreaAt(Place + new Vector2(0, BodySize.Y / 2), LockRange.Everywhere);
        if (p.bSetFocus != false)
        {
            StopCameraShake();
            if (Vector2.Distance(Place, Seen(_focusArea.Center)) > Near) (_focusArea, _aside) = (AreaAroundCamera(LockRange.Everywhere), 0);
            CurrentCameraEvent = CameraEvent.Focus;
            Remember(CameraEvent.Focus);
        }
        if (!p.bSlowWhenMove) return;
        StageUpdate.SlowStage(SlowPace, SlowTime);
        _hurries = true;
    }

    private FocusArea AreaAroundCamera(in LockRange range) => AreaAt(Place + new Vector2(0, BodySize.Y / 2 - FocusArea.Eye), range);

    /// <summary>Whoever comes back to life is shown, wherever that is.</summary>
    private void Widen(EventManager.LockRangeParam p)
    {
        ref LockRange r = ref CurrentLockRange;
        if (p.fMinX < r.MinX - _halfWidth) r.MinX = p.fMinX + _halfWidth;
        if (p.fMaxX > r.MaxX + _halfWidth) r.MaxX = p.fMaxX - _halfWidth;
        if (p.fMinY < r.MinY - _halfHeight) r.MinY = p.fMinY + _halfHeight;
        if (p.fMaxY > r.MaxY + _halfHeight) r.MaxY = p.fMaxY - _halfHeight;
        if (Exists(Target) && p.bSetFocus != false) GoToTarget();
    }

    private void MoveEdges(Vector3 by, RangeEnds ends)
    {
        RangeShift.Across(ref CurrentLockRange.MinX, ref CurrentLockRange.MaxX, by.X, 0, ends);
        RangeShift.Upright(ref CurrentLockRange.MinY, ref CurrentLockRange.MaxY, by.Y, 0, ends);
        _focusArea.Fit(CurrentLockRange);
    }

    /// <summary>A new angle of view shows the same part of the stage.</summary>
    private void KeepWhatIsSeen()
    {
        (float width, float height) = (StageHelper.Instance.fCameraWHalf, StageHelper.Instance.fCameraHHalf);
        CurrentLockRange.Narrow(width - _halfWidth, height - _halfHeight);
        _before.Range.Narrow(width - _halfWidth, height - _halfHeight);
        (_halfWidth, _halfHeight) = (width, height);
    }

    private void EventFocus(EventManager.StageCameraFocus p)
    {
        switch (p.nMode)
        {
            case 1:
                _zoom ??= StartRoutine(RoomInPosCoroutine(p));
                break;
            case 2:
                _focusArea = new(new(p.roominpos.X, p.roominpos.Y + FocusAreaSize.Y / 2), FocusAreaSize, FocusAreaSize, CurrentLockRange);
                LookAt(Seen(_focusArea.Center));
                break;
            case 4:
                (_saves, _runsBack) = (false, RunsBack);
                if (CurrentCameraEvent == CameraEvent.Shake) _back = _saved;
                else
                {
                    CurrentCameraEvent = _saved;
                    if (p.bRightNow && Exists(Target)) _focusArea = AreaAroundTarget();
                    else if (p.bRightNow) StartRoutine(FocusCoroutine());
                }
                break;
            // A hero may fall twice before he gets up: what was saved first counts.
            case 3 when _saves: break;
            default:
                StopCameraShake();
                if (p.nMode == 3) _saved = CurrentCameraEvent;
                if (p.bLock) Lock(p.bRightNow);
                else Unlock(p.bUnRange);
                _saves |= p.nMode == 3;
                break;
        }
    }

    /// <summary>While a script has saved what the camera did, later changes count as saved, too.</summary>
    private void Remember(CameraEvent what)
    {
        if (_saves) _saved = what;
    }

    private void Lock(bool rightNow)
    {
        // It goes to him from where a script has left it.
        if (CurrentCameraEvent == CameraEvent.None && !rightNow) _focusArea = AreaAroundCamera(LockRange.Everywhere);
        CurrentCameraEvent = CameraEvent.Focus;
        Remember(CameraEvent.Focus);
        if (!rightNow) return;
        if (!Exists(Target))
        {
            StartRoutine(FocusCoroutine());
            return;
        }
        ReachTarget();
        CloseAgain();
        GoToTarget();
    }

    private void Unlock(bool everywhere)
    {
        CurrentCameraEvent = CameraEvent.None;
        Remember(CameraEvent.None);
        if (everywhere) _focusArea = AreaAt(Place - new Vector2(0, BodySize.Y / 2), LockRange.Everywhere);
    }

    /// <summary>Widens the range as far as a target outside it.</summary>
    private void ReachTarget()
    {
        Bounds body = Target!.Collider2D.Bounds;
        float x = body.Center.X, feet = body.Min.Y;
        bool across = true, upright = true;
        if (x - FocusAreaSize.X / 2 > CameraMaxRangeX) CurrentLockRange.MaxX = x;
        else if (x + FocusAreaSize.X / 2 < CameraMinRangeX) CurrentLockRange.MinX = x;
        else across = false;
        if (feet > CameraMaxRangeY) CurrentLockRange.MaxY = feet + FocusArea.Eye;
        else if (feet + FocusAreaSize.Y < CameraMinRangeY) CurrentLockRange.MinY = feet + FocusArea.Eye;
        else upright = false;
        if (Target.SceneObject.Get<LockRangeObj>() is not { } keeper) return;
        if (across) keeper.vLockLR = new(CameraMinRangeX, CameraMaxRangeX);
        if (upright) keeper.vLockTB = new(CameraMinRangeY, CameraMaxRangeY);
    }

    private IEnumerator<Wait?> FocusCoroutine()
    {
        while (!Exists(Target)) yield return CoroutineDefine._waitForEndOfFrame;
        CurrentCameraEvent = CameraEvent.Focus;
        _focusArea = AreaAroundCamera(CurrentLockRange);
        LookAt(Seen(_focusArea.Center));
    }
}
