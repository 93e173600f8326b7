namespace Varno.Content.Mobs;

/// <summary>A Carter who has stood in line since yesterday, with tongs for the chocolate.</summary>
public class SweetTongsman : Tongsman
{
    protected override bool Waits => true;
}
