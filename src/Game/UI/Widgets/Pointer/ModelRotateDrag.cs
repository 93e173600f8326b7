namespace Varno.Game;

/// <summary>Turns a shown model with the player's finger, and lets it spin out afterwards. A tap asks it for another pose.</summary>
public sealed class ModelRotateDrag : Component, IBeginDrag, IDrag, IEndDrag
{
    /// <summary>Degrees a second for each pixel.</summary>
    [TemplateField] public float m_scale = 0.5f;
    /// <summary>Seconds until the spin has ended.</summary>
    [TemplateField] public float m_secToStop = 1;
    /// <summary>Pixels beyond which it turns no faster.</summary>
    [TemplateField] public float m_speedCap = 500;

    private Transform? m_modelTransform;
    private float m_deltaX, m_dragForce;
    private bool m_bDragging;
    private int _letGo = -1;

    public void SetModelTransform(Transform inputTransform) => m_modelTransform = inputTransform;

    public void OnBeginDrag(PointerEvent e) => m_bDragging = true;
    public void OnDrag(PointerEvent e) => m_deltaX = e.Position.X - e.PressPosition.X;
    public void OnEndDrag(PointerEvent e)
    {
        Release();
        _letGo = GameTime.Frame;
    }

    protected override void OnAppPaused(bool paused) => Release();

    private void Release() => (m_dragForce, m_bDragging) = (m_deltaX, false);

    public void onChange_Character_Pos()
    {
        // The end of a turn comes as a click, too.
        if (m_bDragging || _letGo == GameTime.Frame) return;
        AudioManager.Instance.PlaySystemSE(SystemSE.TURN);
        GenericEventManager.Instance.NotifyEvent(EventManager.ID.UI_CHARACTER_POS);
    }

    protected override void OnFrame()
    {
        if (m_deltaX == 0 || !EngineObject.Exists(m_modelTransform)) return;
        m_modelTransform.Turn(new(0, -Math.Clamp(m_deltaX, -m_speedCap, m_speedCap) * m_scale * GameTime.Delta, 0));
        if (m_bDragging) return;
        float slower = m_deltaX - m_dragForce * GameTime.Delta / m_secToStop;
        m_deltaX = m_dragForce > 0 ? Math.Max(0, slower) : Math.Min(0, slower);
    }
}
