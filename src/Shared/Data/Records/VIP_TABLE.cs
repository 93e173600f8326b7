/*
 * Holds one customer rank as plain integers, which the table reader fills by exact property name,
 * so a renamed property stays 0.
 */
namespace Varno.Shared;

/// <summary>One row is a customer rank.</summary>
public partial class VIP_TABLE : TemTableBase
{
    public int n_ID { get; set; }
    public int n_VIP { get; set; }
    public int n_MONEY { get; set; }
    public int n_BUY_AP { get; set; }
    public int n_BUY_MONEY { get; set; }
    public int n_PROF_RATE { get; set; }
    public int n_RESEARCH_BOOST { get; set; }
    public int n_BOSS_RESET { get; set; }
    public int n_FRIEND_AP { get; set; }
}
